/** What a user does to a page. Scrolling by touch begins with the pointer. */
const deeds = ['click', 'input', 'keydown', 'pointerdown', 'wheel'] as const;

/** What was requested since the user last did something; undefined while nobody follows that. */
let sent: Set<string> | undefined;

/** Follows what the user does, so that `isRepeated` can tell. Returns a function that stops it. */
export function followUser(): () => void {
  const latest = new Set<string>();
  const following = new AbortController();
  const { signal } = following;
  const onDeed = ({ isTrusted }: Event) => {
    // the page clicks its own buttons, too
    if (isTrusted) latest.clear();
  };
  for (const deed of deeds) globalThis.addEventListener?.(deed, onDeed, { capture: true, passive: true, signal });
  sent = latest;
  return () => {
    following.abort();
    sent = undefined;
  };
}

/** Whether the same request has gone out before, and the user has done nothing since: then the page repeats it by itself. */
export function isRepeated(request: string): boolean {
  const isKnown = sent?.has(request) ?? false;
  sent?.add(request);
  return isKnown;
}
