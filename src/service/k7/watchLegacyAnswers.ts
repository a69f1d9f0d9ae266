import { App } from '#app/App';
import { deviceDialogs } from '#app/platform/deviceBridge';
import { vent } from '#base/bus';
import { escapeHtml } from '#base/html/markup';
import { K7RequestHandler, LEGACY_MAINTENANCE, type LegacyRpcResult } from './K7RequestHandler';

declare module '#app/App' {
  interface Application {
    /** Set before a legacy command to skip the automatic expired-session check. Reset by the next response. */
    manualCheckSession: boolean;
  }
}

const LEGACY_SESSION_EXPIRED = 1001010;

/** Looks for an expired session and for maintenance in the legacy API's responses. Returns a function that stops it. */
export function watchLegacyAnswers(renewSession: () => void): () => void {
  const deliver = K7RequestHandler.onRequestComplete;
  App.manualCheckSession = false;
  K7RequestHandler.onRequestComplete = (result, completion) => {
    if (!App.manualCheckSession) check(result, renewSession);
    App.manualCheckSession = false;
    deliver(result, completion);
  };
  return () => {
    K7RequestHandler.onRequestComplete = deliver;
  };
}

function check({ success, errCode, errDesc, command }: LegacyRpcResult, renewSession: () => void): void {
  if (success || command === 'removeUserPushSession') return;
  if (Number(errCode) === LEGACY_SESSION_EXPIRED) renewSession();
  if (Number(errCode) !== LEGACY_MAINTENANCE) return;
  const title = 'Maintenance';
  const dialogs = deviceDialogs();
  if (dialogs) dialogs.alert(errDesc, undefined, title);
  else vent.pub('alert:event', { title, message: escapeHtml(errDesc), interrupts: true });
}
