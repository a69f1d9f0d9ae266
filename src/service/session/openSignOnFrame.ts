import { App } from '#app/App';
import { vent } from '#base/bus';
import { sessionTokenOf } from './sessionTokenOf';

declare module '#app/App' {
  interface Application {
    /** Resumes the action that required re-authentication. `query` defaults to the page's own. */
    checkReauth(query?: string): void;
    /** Receives the sign-on proxy's response while its frame is open. */
    idCallback?: ((answer: unknown) => void) | undefined;
    /** The same for a re-authentication: receives the query of the address that the proxy returned to. */
    reauthCallback?: ((query: string) => void) | undefined;
  }
}

/**
 * Shows a sign-on proxy in a full-page frame, because the mobile app cannot navigate away. The proxy redirects the
 * frame to a copy of this page, which passes the session to `App.idCallback`. A click outside the frame cancels.
 */
export function openSignOnFrame(address: string): void {
  const overlay = document.createElement('dialog');
  overlay.id = 'wa-content-script';
  overlay.style.cssText = 'inset:0; inline-size:100%; block-size:100%; max-inline-size:none; max-block-size:none';
  const frame = document.createElement('iframe');
  frame.id = 'wa-portal-section';
  frame.style.cssText = 'inline-size:100%; block-size:100%; border:0';
  frame.src = address;
  overlay.append(frame);
  overlay.addEventListener('click', () => overlay.close());
  overlay.addEventListener('close', () => {
    App.idCallback = undefined;
    App.reauthCallback = undefined;
    overlay.remove();
  });
  App.idCallback = (answer) => {
    const isBare = typeof answer === 'string' && !answer.startsWith('{');
    const token = isBare ? answer : sessionTokenOf(answer);
    App.proxySessionToken = token;
    overlay.close();
    if (token) vent.pub('auth:token:login', token);
  };
  App.reauthCallback = (query) => {
    overlay.close();
    // The sign-in page opens this frame too, before the features have loaded.
    App.checkReauth?.(query);
  };
  document.body.append(overlay);
  overlay.showModal();
}
