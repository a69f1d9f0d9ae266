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
  /** Pushes a route onto the browser history without calling the handlers. The page now shows this route. */
  navigate(text: string): void;
  /** How far the user has gone in the browser history from the entry that the page shows: -1 after Back. */
  readonly steps: number;
  /** Goes through the browser history, and resolves on arrival. The entry that the page shows calls no handler. */
  go(steps: number): Promise<void>;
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

/** The position in the browser history of the entry whose route the page shows. */
let shown = 0;

/** The current entry's position, which its state holds. An entry without one is new. */
function position(): number {
  if (typeof history.state?.position !== 'number') history.replaceState({ ...history.state, position: shown + 1 }, '');
  return history.state.position;
}

let isRunning = false;

export const router: Router = {
  start() {
    if (isRunning) return;
    isRunning = true;
    shown = position();
    window.addEventListener('hashchange', () => router.steps !== 0 && handleHash());
    handleHash(true);
  },

  navigate(text) {
    // `pushState` does not fire `hashchange`.
    if (location.hash !== `#${text}`) history.pushState({ position: position() + 1 }, '', `#${text}`);
    shown = position();
  },

  get steps() {
    return position() - shown;
  },

  go(steps) {
    const arrived = new Promise<void>((resolve) =>
      window.addEventListener('popstate', () => resolve(), { once: true }),
    );
    history.go(steps);
    return arrived;
  },
};
