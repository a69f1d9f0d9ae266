/*
 * Answers requests on the bus with a window whose code is loaded on demand. A request can be
 * overtaken while it loads, so the route and the stop flag are checked again before the window
 * opens, and a new window replaces the last one.
 */
import { App } from '#app/App';
import { vent } from '#base/bus';
import { tellUnloaded } from '#view/onRefusal';
import type { ComposeDatetimePickerWindow } from './ComposeDatetimePickerWindow';

/** Opens the date and time window for any screen of the page. Returns a function that stops doing so. */
export function startDatetimePicker(): () => void {
  const context = {};
  let openWindow: ComposeDatetimePickerWindow | undefined;
  let isStopped = false;
  vent.on(
    'view:compose:show:datetime:picker',
    async (options, callback, closecallback) => {
      const { route } = App.Globals;
      const code = await import('./ComposeDatetimePickerWindow').catch(tellUnloaded);
      // The caller is told of a failed import as of a window closed without an answer.
      if (!code) closecallback?.();
      if (!code || isStopped || App.Globals.route !== route) return;
      openWindow?.destroy();
      openWindow = new code.ComposeDatetimePickerWindow({ ...options, callback, closecallback });
      openWindow.show();
    },
    context,
  );
  return () => {
    // Unsubscribing does not halt a request whose import is still pending; this flag does.
    isStopped = true;
    vent.destroy(context);
    openWindow?.destroy();
  };
}
