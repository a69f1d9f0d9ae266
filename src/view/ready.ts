/** Puts a widget on an element; what it returns is called when the element has left the page. */
type Mount = (element: HTMLElement) => (() => void) | undefined;

const registrations: Array<[selector: string, mount: Mount]> = [];
/** The elements that were handed over, with the ends of their widgets. */
const taken = new Map<HTMLElement, (() => void) | undefined>();

/** Calls `mount` once for every element of the page that matches, now or later. An element is handed over only once. */
export function ready(selector: string, mount: Mount): void {
  if (registrations.push([selector, mount]) === 1)
    new MutationObserver(check).observe(document.documentElement, { childList: true, subtree: true });
  check();
}

function check(): void {
  for (const [element, end] of taken)
    if (!element.isConnected) {
      taken.delete(element);
      end?.();
    }
  for (const [selector, mount] of registrations)
    for (const element of document.querySelectorAll<HTMLElement>(selector))
      if (!taken.has(element)) {
        // Marked first: a widget that fails is not tried again.
        taken.set(element, undefined);
        taken.set(element, mount(element));
      }
}
