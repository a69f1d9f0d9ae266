// The page for bench/sheet.ts: the sheet of a message with many recipients, or a bare table with as many cells.
import '../../src/view/styles/index.css';
import { html, render } from 'lit-html';
import { App } from '#app/App';
import { DOZTrackleaf } from '#features/trackleaf/DOZTrackleaf';
import { Sheet } from '#features/trackleaf/Sheet';
import { event, messageRecord, permissions, sender } from '#features/trackleaf/testing/records';
import { useEnglish } from '#locale/testing/useEnglish';

const types = ['MessageReviewed', 'MessageReceived', 'MessageReplied', 'MessageForwarded', 'MessagePrinted'];
const hour = 3_600_000;
const to = Array.from({ length: 200 }, (_, index) => ({ email: `reader${index}@x.org`, firstName: `Reader ${index}` }));
/**
 * Five acts for each of 200 readers make 1,000 events. The dates are set after flattening, so they
 * run on across readers: the first event is dated now, the last 999 hours back.
 */
const tracking = to
  .flatMap(({ email }) => types.map((type) => event(type, email)))
  .map((one, index) => ({ ...one, date: new Date(Date.now() - index * hour).toISOString() }));
const holder = document.getElementById('holder')!;

useEnglish();
Object.assign(App, {
  Globals: {},
  getPref: () => ({ emailAddress: sender }),
  portalPermissionsManager: permissions,
  userPermissionsManager: { isGuestUser: false },
  platformInfo: {},
  singleMode: { enabled: false },
  View: { userGroupName: () => 'Professional' },
});

function drawSheet(root: HTMLElement): () => void {
  const sheet = new Sheet();
  sheet.show({
    kind: 'message',
    guid: 'm1',
    record: messageRecord({ to, cc: [] }),
    isLocked: false,
    ownActs: new Set(),
    tracking,
  });
  // The grid is expanded and both panels are unfolded before the presenter exists, so that it
  // starts from the full sheet.
  sheet.isGridExpanded = true;
  for (const panel of ['POLICY', 'TRACKING'] as const) sheet.fold(panel, false);
  const presenter = new DOZTrackleaf(root, sheet);
  return () => presenter.destroy();
}

function drawTable(root: HTMLElement): () => void {
  // Six cells for each of 200 recipients, 1,200 in all, besides the name that heads each row.
  const cells = [1, 2, 3, 4, 5, 6];
  const row = (name: string) => html`<tr><th>${name}</th>${cells.map((cell) => html`<td>${cell}</td>`)}</tr>`;
  render(html`<table><tbody>${to.map(({ firstName }) => row(firstName))}</tbody></table>`, root);
  return () => {};
}

declare global {
  interface Window {
    /** Draws into a new element and lays it out. */
    drawGrid(kind: 'sheet' | 'table'): void;
    removeGrid(): void;
  }
}

/**
 * Cleans up what was drawn last. The next `drawGrid` overwrites it, so `removeGrid` has to run in
 * between, or the earlier presenter is never destroyed.
 */
let destroy = () => {};

window.drawGrid = (kind) => {
  const root = holder.appendChild(document.createElement('div'));
  destroy = kind === 'sheet' ? drawSheet(root) : drawTable(root);
  // Reading the box forces the browser to lay out at once, so the layout's cost falls within this
  // call.
  root.getBoundingClientRect();
};

window.removeGrid = () => {
  // The presenter is destroyed while its root is still in the document, and the elements go
  // afterwards.
  destroy();
  holder.replaceChildren();
};
