import { App, type Application } from '#app/App';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { sessionTokenOf } from './sessionTokenOf';

declare module '#app/App' {
  interface Application {
    /** Receives the sign-on proxy's session while its frame is open. */
    idCallback?: ((answer: unknown) => void) | undefined;
    /** Receives the query of any other address of ours to which the frame has returned. */
    returnCallback?: ((query: string) => void) | undefined;
  }
}

/** Sent by a page of another origin to which the provider has returned, as in the phone app. */
export interface ReturnMessage {
  providerQuery: string;
}

/** Gives the page that shows the provider the query with which it has returned. Returns whether that page takes it. */
export function takeReturn({ idCallback, returnCallback }: Partial<Application>, query: string): boolean {
  // A "+" in the token is literal, not an encoded space.
  const token = new URLSearchParams(query.replaceAll('+', '%2B')).get('t');
  if (token && idCallback) idCallback(token);
  else if (returnCallback) returnCallback(query);
  else return false;
  return true;
}

/**
 * Opens a page of the identity provider. By default, only the phone app stays: it shows the provider in a frame, and the
 * promise resolves with the query of the address that the provider returns to, or '' if the user closes the frame. It
 * never resolves if this page is left.
 */
export function visitProvider(address: string, mustStay = App.platform === 'mobile'): Promise<string> {
  if (mustStay) return openFrame(address);
  App.redirectTo(address);
  return new Promise(() => {});
}

/** The provider redirects the frame to a copy of this page, which only calls back. A click outside the frame closes it. */
function openFrame(address: string): Promise<string> {
  const { Popup, Login } = store.getState().locale;
  const overlay = document.createElement('dialog');
  overlay.id = 'wa-content-script';
  overlay.ariaLabel = Login.USER_AUTH.SSO;
  const button = document.createElement('button');
  button.className = 'btn btn-text icon-close';
  button.textContent = Popup.CLOSE;
  const frame = document.createElement('iframe');
  frame.id = 'wa-portal-section';
  frame.title = overlay.ariaLabel;
  frame.src = address;
  overlay.append(button, frame);
  overlay.addEventListener('click', () => overlay.close());

  App.idCallback = (answer) => {
    const isBare = typeof answer === 'string' && !answer.startsWith('{');
    const token = isBare ? answer : sessionTokenOf(answer);
    App.proxySessionToken = token;
    overlay.close();
    if (token) vent.pub('auth:token:login', token);
  };
  App.returnCallback = (query) => overlay.close(query);
  const listening = new AbortController();
  const onMessage = ({ source, data }: MessageEvent<Partial<ReturnMessage> | null>) => {
    const query = source === frame.contentWindow && data?.providerQuery;
    if (typeof query === 'string') takeReturn(App, query);
  };
  window.addEventListener('message', onMessage, { signal: listening.signal });
  document.body.append(overlay);
  overlay.showModal();
  return new Promise((resolve) => {
    overlay.addEventListener('close', () => {
      App.idCallback = undefined;
      App.returnCallback = undefined;
      listening.abort();
      overlay.remove();
      resolve(overlay.returnValue);
    });
  });
}
