import type { Options } from 'pusher-js';

/** The client's options for the setting `PUSHER_URL`, or undefined if that is no WebSocket address. */
export function channelOptions(address: string | undefined, page: Pick<URL, 'protocol' | 'host'>): Options | undefined {
  // The phone app's page is a local file, and has no host of its own.
  if (!address && !page.host) return undefined;
  const isPageSecure = page.protocol !== 'http:';
  const url = parse(address || `${isPageSecure ? 'wss' : 'ws'}://${page.host}/channel`);
  if (url?.protocol !== 'ws:' && url?.protocol !== 'wss:') return undefined;
  const forceTLS = isPageSecure || url.protocol === 'wss:';
  const port = Number(url.port) || (forceTLS ? 443 : 80);
  return {
    // Required, but unused when the host is given.
    cluster: '',
    // Covers "wss" too. The other transports would call outside hosts.
    enabledTransports: ['ws'],
    wsHost: url.hostname,
    wsPort: port,
    wssPort: port,
    wsPath: url.pathname.replace(/\/$/, ''),
    forceTLS,
  };
}

function parse(address: string): URL | undefined {
  try {
    return new URL(address);
  } catch {
    return undefined;
  }
}
