/** Milliseconds. A screen reader misses the text of an element that has just been added, and a moving focus drowns it. */
const delay = 100;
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
  setTimeout(() => region?.append(line), delay);
  setTimeout(() => line.remove(), delay + readingTime);
}
