import { decodeText } from '#base/decodeText';

/** A decoded route segment; null if absent. */
type Part = string | null;
type Address = [module: string, folder: Part, action: Part, guid: Part, subAction: Part, subItem: Part, query: Part];

export interface Router {
  /** Handles a route of one to six segments; `query` is the text after "?" in a mail link. Set by the shell. */
  handleInitRoute?(...address: Address): void;
  /** Handles an empty route, or an invalid one at the start. Set by the shell. */
  handleEmpty?(): void;
  /** Handles the current URL, then every `hashchange`. */
  start(): void;
  /** Pushes a route onto the browser history without calling the handlers. */
  navigate(text: string): void;
}

declare module '../App' {
  interface Application {
    router: Router;
  }
}

/** Parses a URL fragment; undefined if it is not a valid route. */
export function parseHash(hash: string): Address | undefined {
  const [text = '', ...query] = hash.replace(/^#/, '').trimEnd().split('?');
  const parts = text.replace(/\/$/, '').split('/');
  if (!parts[0] || parts.length > 6) return undefined;
  const missing = Array(6 - parts.length).fill(null);
  return [...parts.map((part) => decodeText(part) || null), ...missing, query.join('?') || null] as Address;
}

function handleHash(isFirst = false): void {
  const address = parseHash(location.hash);
  if (address) router.handleInitRoute?.(...address);
  // an invalid route leaves the current screen as it is
  else if (isFirst || !location.hash) router.handleEmpty?.();
}

let isRunning = false;

export const router: Router = {
  start() {
    if (isRunning) return;
    isRunning = true;
    window.addEventListener('hashchange', () => handleHash());
    handleHash(true);
  },

  navigate(text) {
    // `pushState` does not fire `hashchange`.
    if (location.hash !== `#${text}`) history.pushState(null, '', `#${text}`);
  },
};
