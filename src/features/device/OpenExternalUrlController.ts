import { App } from '#app/App';
import { BaseController } from '#view/BaseController';
import { openOutside } from '#view/openOutside';

/** A stranger's link must not reach the device's files or start another app. */
const blockedProtocols = ['file:', 'content:', 'intent:'];
/** Milliseconds until the window that the desktop app opens beside the system browser is closed. */
const closeDelay = 1000;

/** Sends links with `external` in their `rel`, and all links of a message, out of the phone and desktop apps. */
export class OpenExternalUrlController extends BaseController {
  constructor() {
    super();
    document.addEventListener('click', onClick);
    this.stops.push(() => document.removeEventListener('click', onClick));
  }
}

function onClick(event: Event): void {
  const link = event.defaultPrevented ? undefined : externalLink(event);
  if (!link) return;
  if (blockedProtocols.includes(link.protocol)) event.preventDefault();
  else if (App.platformInfo.isMobile) {
    event.preventDefault();
    openOutside(link.href);
  } else if (App.mode === 'electron') {
    const opened = openOutside(link.href);
    setTimeout(() => opened?.close?.(), closeDelay);
  }
}

function externalLink(event: Event): HTMLAnchorElement | HTMLAreaElement | undefined {
  // A message's body is in a shadow root, which hides its links from `event.target`.
  const path = event.composedPath().filter((target) => target instanceof Element);
  const link = path.find((element) => element instanceof HTMLAnchorElement || element instanceof HTMLAreaElement);
  const address = link?.getAttribute('href')?.trim();
  if (!link || !address || address.startsWith('#')) return undefined;
  const isInMessage = path.some((element) => element.classList.contains('DOZ-Message'));
  return isInMessage || link.relList.contains('external') ? link : undefined;
}
