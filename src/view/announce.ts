import { atMost } from '#base/atMost';

/** Milliseconds. A screen reader misses the text of an element that has just been added, and a moving focus drowns it. */
const delay = 100;
const focusTime = 1000;
const readingTime = 10_000;

let region: HTMLElement | undefined;

/** Has screen readers say a text that the page does not show, or shows away from the focus. */
export function announce(text: string): void {
  if (!region?.isConnected) {
    region = document.createElement('div');
    region.className = 'announcements visually-hidden';
    region.role = 'log';
    document.body.append(region);
  }
  const line = document.createElement('p');
  line.textContent = text;
  setTimeout(async () => {
    // after a page has closed, the focus waits for what the next one loads
    if (document.activeElement === document.body) await atMost(focusTime, nextFocus());
    region?.append(line);
    setTimeout(() => line.remove(), readingTime);
  }, delay);
}

const nextFocus = () =>
  new Promise((done) => document.addEventListener('focusin', () => setTimeout(done, delay), { once: true }));
