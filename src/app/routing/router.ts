import { decodeText } from '#base/decodeText';
import { pageUrl } from '../launch/pageUrl';
import { QueryString } from '../launch/QueryString';

/** A decoded route segment; null if absent. */
type Part = string | null;
type Address = [module: string, folder: Part, action: Part, guid: Part, subAction: Part, subItem: Part, query: Part];

export interface Router {
  /** Handles a route of one to six segments; `query` is the text after "?" in a mail link. Set by the shell. */
  handleInitRoute?(...address: Address): void;
  /** Handles an empty route, or an invalid one at the start. Set by the shell. */
  handleEmpty?(): void;
  /** Lets Back close what covers the page. The sign-in page needs that before the router starts. */
  follow(): void;
  /** Handles the current URL, then every `hashchange`. */
  start(): void;
  /**
   * Writes the route that the page now shows into the URL, without calling the handlers. It gets a new history entry. With
   * `hasEnded`, it takes the place of the current entry and of those before it whose address has ended too.
   */
  navigate(text: string, hasEnded?: (address: string) => boolean): void;
  /**
   * Something without a route covers the page, or what covers it already, and gets an entry with the same address. `close`
   * is called when the user goes back from there.
   */
  cover(close: () => void): void;
  /** What was covered with this `close` has closed in another way, and leaves no entry behind. */
  uncover(close: () => void): void;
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
  // a reload would take the session of a link in a message for one that was handed over
  QueryString.hideTokens();
  const address = parseHash(location.hash);
  if (address) router.handleInitRoute?.(...address);
  // an invalid route leaves the current screen as it is
  else if (isFirst || !location.hash) {
    // the default route takes the place of this entry, or Back would lead to it again and again
    arrive();
    router.handleEmpty?.();
  }
}

/** The state of a history entry. */
interface Entry {
  position: number;
  /** The addresses of the entries before it, the latest last. */
  trail: string[];
}

const trailLength = 20;

/** The entry whose route the page shows. */
let shown: Entry & { address: string } = { position: 0, trail: [], address: '' };

const nextEntry = (): Entry => ({
  position: shown.position + 1,
  trail: shown.position > 0 ? [...shown.trail, shown.address].slice(-trailLength) : [],
});

/** The current entry. One without a state is new. */
function currentEntry(): Entry {
  if (!history.state?.trail) history.replaceState({ ...history.state, ...nextEntry() }, '');
  return history.state;
}

/** The page shows the current entry. */
function arrive(): void {
  const { position, trail } = currentEntry();
  shown = { position, trail, address: location.hash };
}

/** A frame shares the browser history with its host page, which may have added the latest entries. */
const isInFrame = () => window.parent !== window;

/** Set during `goBack`. */
let returning: Promise<void> | undefined;

/** Changes the history now, or once `goBack` has arrived. */
function change(write: () => void): void {
  if (returning) void returning.then(() => change(write));
  else write();
}

function goBack(steps: number, onArrival: () => void): void {
  returning = router.go(-steps).then(() => {
    returning = undefined;
    onArrival();
  });
}

/** Goes back by that many entries, and has the one that it reaches show the address. */
function returnTo(address: string, steps: number): void {
  const { search } = location;
  const write = (query: string) => {
    history.replaceState(history.state, '', pageUrl(query + address));
    arrive();
  };
  // An older entry may still have parameters that were removed meanwhile. The one that stays ahead needs none.
  write(steps === 0 ? search : '');
  if (steps > 0) goBack(steps, () => write(search));
}

/** Puts the address in place of the current entry, and of those before it that have ended, have it already or are covers. */
function replace(address: string, hasEnded = (_: string) => false): void {
  const { trail } = currentEntry();
  const last = trail.findLastIndex((one, index) => !hasEnded(one) && one !== trail[index - 1]);
  const steps = isInFrame() ? 0 : trail.length - 1 - last + Number(trail[last] === address);
  returnTo(address, steps);
}

/** Close what covers the page, the uppermost last. Each has a history entry. */
let covers: Array<() => void> = [];

/** How many covers there are at the current entry. */
function coversInHistory(): number {
  const { trail } = currentEntry();
  return trail.length - 1 - trail.findLastIndex((one) => one !== location.hash);
}

/** Closes the covers whose entries the user has left, and leaves entries whose covers have gone, as after a reload. */
function matchCovers(): void {
  if (isInFrame()) return;
  for (const close of covers.splice(coversInHistory()).reverse()) close();
  change(() => {
    const surplus = coversInHistory() - covers.length;
    if (surplus > 0) goBack(surplus, arrive);
  });
}

function onPopState(): void {
  // another route closes them by itself
  if (location.hash !== shown.address) {
    covers = [];
    return;
  }
  arrive();
  matchCovers();
}

let isRunning = false;

export const router: Router = {
  follow() {
    arrive();
    window.addEventListener('popstate', onPopState);
    matchCovers();
  },

  start() {
    if (isRunning) return;
    isRunning = true;
    router.follow();
    window.addEventListener('hashchange', () => router.steps !== 0 && handleHash());
    handleHash(true);
  },

  navigate(text, hasEnded) {
    const address = `#${text}`;
    change(() => {
      const isCovered = covers.length > 0;
      if (location.hash === address) return arrive();
      covers = [];
      if (hasEnded || isCovered) return replace(address, hasEnded);
      arrive();
      // `pushState` does not fire `hashchange`.
      history.pushState(nextEntry(), '', address);
      arrive();
    });
  },

  cover(close) {
    change(() => {
      if (isInFrame() || covers.includes(close)) return;
      history.pushState(nextEntry(), '');
      covers.push(close);
      arrive();
    });
  },

  uncover(close) {
    change(() => {
      if (!covers.includes(close)) return;
      covers = covers.filter((one) => one !== close);
      // link parameters may have been removed from the hash meanwhile
      returnTo(location.hash, 1);
    });
  },

  get steps() {
    return currentEntry().position - shown.position;
  },

  go(steps) {
    const arrived = new Promise<void>((resolve) =>
      window.addEventListener('popstate', () => resolve(), { once: true }),
    );
    history.go(steps);
    return arrived;
  },
};
