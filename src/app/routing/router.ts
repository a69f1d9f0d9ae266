import { decodeText } from '#base/decodeText';
import { provide } from '../App';

/** A part of an address, decoded; null where the address has none. */
type Part = string | null;
type Address = [module: string, folder: Part, action: Part, guid: Part, subAction: Part, subItem: Part, query: Part];

export interface Router {
  /** Takes every address of one to six parts; the query is what a mail link carries behind "?". The shell sets it. */
  handleInitRoute?(...address: Address): void;
  /** Takes the empty address, and one that is no route. The shell sets it. */
  handleEmpty?(): void;
  /** Hands over the page's address now and whenever the user changes it. */
  start(): void;
  /** Writes a route into the page's address, as a new step of the browser's history, and calls nobody. */
  navigate(text: string): void;
}

declare module '../App' {
  interface Application {
    router: Router;
  }
}

/** Reads an address; nothing when it is no route. */
export function parseHash(hash: string): Address | undefined {
  const [text = '', ...query] = hash.replace(/^#/, '').trimEnd().split('?');
  const parts = text.replace(/\/$/, '').split('/');
  if (!parts[0] || parts.length > 6) return undefined;
  const missing = Array(6 - parts.length).fill(null);
  return [...parts.map((part) => decodeText(part) || null), ...missing, query.join('?') || null] as Address;
}

function handleHash(): void {
  const address = parseHash(location.hash);
  if (address) router.handleInitRoute?.(...address);
  else router.handleEmpty?.();
}

let isRunning = false;

export const router: Router = {
  start() {
    if (isRunning) return;
    isRunning = true;
    window.addEventListener('hashchange', handleHash);
    handleHash();
  },

  navigate(text) {
    // this way of writing the address tells no listener
    if (location.hash !== `#${text}`) history.pushState(null, '', `#${text}`);
  },
};

provide({ router });
