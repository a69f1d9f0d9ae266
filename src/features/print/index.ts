import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { PrintCall } from './events';
import { keepPlaces } from './keepPlaces';
import type { PrintController } from './PrintController';
import { nameAfterItem, restoreTitle } from './pageTitle';
import { printWindowAddress } from './printWindowAddress';

/** Answers print requests. The controller loads with the first one. Returns a function that stops it. */
export function startPrint(): () => void {
  const owner = {};
  let controller: PrintController | undefined;

  async function withController(run: (controller: PrintController) => void | Promise<void>): Promise<void> {
    try {
      const { PrintController } = await import('./PrintController');
      controller ??= new PrintController();
      await run(controller);
    } catch (error) {
      console.error(error);
      controller?.dropJob();
      vent.pub('cancel:main:page:loader:print');
      vent.pub('alert:event', { text: Locale.Lists.SERVER_ERROR });
    }
  }

  vent.on(
    'call:print',
    (...call) => {
      if (App.mode === 'o365') openPrintWindow(call);
      else void withController((printer) => printer.onPrint(...call));
    },
    owner,
  );
  vent.on(
    'show:print:file:popup',
    (isDocument) => withController((printer) => printer.onShowPrintFilePopup(isDocument)),
    owner,
  );
  vent.on('session:end', () => controller?.dropJob(), owner);
  const listeners = new AbortController();
  const { signal } = listeners;
  window.addEventListener('beforeprint', keepPlaces, { signal });
  window.addEventListener('beforeprint', nameAfterItem, { signal });
  window.addEventListener('afterprint', restoreTitle, { signal });
  // with this key, Firefox reads the title before "beforeprint"
  const isPrintKey = ({ key, ctrlKey, metaKey }: KeyboardEvent) =>
    key === 'p' && (App.platformInfo.isMac ? metaKey : ctrlKey);
  vent.on('document:keydown', (event) => isPrintKey(event) && nameAfterItem(), owner);
  return () => {
    listeners.abort();
    vent.destroy(owner);
    controller?.dropJob();
  };
}

/**
 * The mail add-in's pane cannot print, so a browser window opens the item and prints it. Safari blocks one that does not
 * open within the click, as after loading code.
 */
function openPrintWindow(call: PrintCall): void {
  vent.pub('cancel:main:page:loader:print');
  if (call[0] !== 'print:message') vent.pub('pdfviewer:refresh');
  window.open(printWindowAddress(...call), '_blank', 'noopener');
}
