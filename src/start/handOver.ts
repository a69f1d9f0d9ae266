import type { Application } from '#app/App';
import { type ReturnMessage, takeReturn } from '#service/session/visitProvider';

/** Where the phone app runs, on Android and on iOS. No other site may learn what the provider returns. */
const appOrigins = ['https://localhost', 'app://localhost'];

/**
 * Where the application cannot be left, the identity provider runs in a frame and redirects to a second instance of this
 * page. That instance only passes the session token, or whatever else the provider returns, to its parent. Returns
 * whether it did.
 */
export function handOver(): boolean {
  if (window === window.parent) return false;
  const parentOrigin = location.ancestorOrigins?.[0] ?? '';
  if (appOrigins.includes(parentOrigin)) {
    const message: ReturnMessage = { providerQuery: location.search };
    window.parent.postMessage(message, parentOrigin);
    return true;
  }
  try {
    return takeReturn((window.parent as unknown as { App: Partial<Application> }).App, location.search);
  } catch {
    // The parent is a different application or is cross-origin.
    return false;
  }
}
