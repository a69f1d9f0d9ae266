// What the rest of the application, and the browser extension, learn of a signature or a decline.
import { App } from '#app/App';
import { extension } from '#app/platform/extension';
import { ModuleNames } from '#app/routing/route';
import { setting } from '#app/settings';
import { vent } from '#base/bus';
import { convertGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import type { Preview } from '../Preview';

declare module '#app/settings' {
  interface Settings {
    /** Origin of the page that hosts the browser extension's frame. Without it, that page is not told of signatures. */
    EXTENSION_HOST_ORIGIN?: string;
  }
}

/** Milliseconds that the service is given to notify the participants, before anything is read from it again. */
const notifyingTime = 1500;

export function updateSheet(guid: string): void {
  vent.pub('view:trackleaf:module:set:self:action', 'esigned', { guid });
  vent.pub('view:trackleaf:module:refresh');
}

export function announce(outcome: 'signed' | 'declined', guid: string): void {
  if (outcome === 'signed') vent.pub('esignature:signed', guid);
  else vent.pub('esignature:declined', guid);
  const runtime = App.mode === 'chrome' && extension();
  if (!runtime) return;
  // of the two spellings in which lists and single files have it, the extension knows the one with dashes
  const facts = {
    guid: convertGuid(guid),
    time: new Date().toISOString(),
    ...(outcome === 'declined' && { declined: true }),
  };
  runtime.sendMessage({ command: 'esignatureComplete', ...facts });
  const origin = setting('EXTENSION_HOST_ORIGIN');
  if (origin) window.parent.postMessage({ type: 'esignatureComplete', ...facts }, origin);
}

/** Makes the list and the open message read their items again. */
export function refreshLists(): void {
  const { module, guid } = App.Globals.route ?? {};
  vent.pub('sign:attachment', true);
  if (module === ModuleNames.Messages && guid) vent.pub('notification:payload:subscription', guid);
}

/** Shows the loader while the participants are notified. Ends early with the window. */
export async function waitForNotifications(preview: Preview): Promise<void> {
  if (preview.signal.aborted) return;
  preview.showLoader(Locale.ESIGNATURE.ESIGN_LOADING_MESSAGE_2, { isCancellable: false });
  await pause(notifyingTime, preview.signal);
  preview.hideLoader();
}

/** Resolves after the time, or as soon as the signal aborts. */
export function pause(milliseconds: number, signal: AbortSignal): Promise<void> {
  return new Promise((resolve) => {
    const timer = setTimeout(resolve, milliseconds);
    const end = () => {
      clearTimeout(timer);
      resolve();
    };
    if (signal.aborted) end();
    else signal.addEventListener('abort', end);
  });
}
