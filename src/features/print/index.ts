import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { PrintController } from './PrintController';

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

  vent.on('call:print', (...call) => withController((printer) => printer.onPrint(...call)), owner);
  vent.on(
    'show:print:file:popup',
    (isDocument) => withController((printer) => printer.onShowPrintFilePopup(isDocument)),
    owner,
  );
  vent.on('session:end', () => controller?.dropJob(), owner);
  return () => {
    vent.destroy(owner);
    controller?.dropJob();
  };
}
