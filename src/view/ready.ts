/** Attaches a widget to an element. The returned function is called when the element is removed. */
type Mount = (element: HTMLElement) => (() => void) | undefined;

const registrations: Array<[selector: string, mount: Mount]> = [];
/** Mounted elements with their dispose functions. */
const mounted = new Map<HTMLElement, (() => void) | undefined>();

/** Calls `mount` for every current or future element that matches. An element is mounted at most once. */
export function ready(selector: string, mount: Mount): void {
  if (registrations.push([selector, mount]) === 1)
    new MutationObserver(check).observe(document.documentElement, { childList: true, subtree: true });
  check();
}

function check(): void {
  for (const [element, dispose] of mounted)
    if (!element.isConnected) {
      mounted.delete(element);
      dispose?.();
    }
  for (const [selector, mount] of registrations)
    for (const element of document.querySelectorAll<HTMLElement>(selector))
      if (!mounted.has(element)) {
        // Marked first, so that a `mount` that throws is not retried.
        mounted.set(element, undefined);
        mounted.set(element, mount(element));
      }
}
