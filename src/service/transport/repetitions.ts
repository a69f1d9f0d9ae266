/** What a user does to a page. Scrolling by touch begins with the pointer. */
const deeds = ['click', 'input', 'keydown', 'pointerdown', 'wheel'] as const;

/** What the page has done since the user last did something; undefined while nobody follows that. */
let done: Set<string> | undefined;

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
  done = latest;
  return () => {
    following.abort();
    done = undefined;
  };
}

/** Whether the page has done the same before, such as sending a request, and the user nothing since. */
export function isRepeated(act: string): boolean {
  const isKnown = done?.has(act) ?? false;
  done?.add(act);
  return isKnown;
}
