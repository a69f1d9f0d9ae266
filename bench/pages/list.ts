// The page for bench/list.ts: a long list, rendered by the list engine or by direct DOM calls.
import '../../src/view/styles/index.css';
import { html, render } from 'lit-html';
import { App, provide } from '#app/App';
import { PlatformInfo } from '#app/platform/PlatformInfo';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { ListFactory } from '#list/ListFactory';
import { ListPresenter } from '#list/ListPresenter';
import { currentListSlice } from '#list/rows/currentList';
import type { ListItem } from '#list/rows/ListItem';
import { useEnglish } from '#locale/testing/useEnglish';
import type { ListRequestParams } from '#service/transport/search';

useEnglish();

interface Message extends ListItem {
  subject: string;
}

interface Row extends Message {
  dateText: string;
}

const loaded = 5000;
const pageSize = 25;
const minute = 60_000;
/**
 * Messages lie ten minutes apart, newest first: index 6 is dated one hour back. The guid depends
 * on the index alone, so `change` can address a row by its number and give it another subject.
 */
const message = (index: number, subject = `Settlement agreement ${index}`): Message => ({
  guid: `message-${index}`,
  date: Date.now() - index * 10 * minute,
  subject,
});
/**
 * `from` is the index of the first message: `messages(5025, 25)` gives 5025 to 5049.
 */
const messages = (from: number, count: number) => Array.from({ length: count }, (_, index) => message(from + index));
const makeRow = (one: Message): Row => ({ ...one, dateText: dateUtils.getShortDate(one.date) });

/**
 * Both lists take their markup from here, so that they differ in how rows are made and changed and
 * not in what a row holds. `box` is the engine's tick box or the plain label.
 */
const tileContent = ({ subject, dateText }: Row, box: unknown) => html`
  <div class="tile-details-holder">
    ${box}
    <a class="content-container" href="#contentRegion">
      <span class="line name">Mara Lindqvist</span>
      <span class="line subject">${subject}</span>
      <time class="line date">${dateText}</time>
    </a>
  </div>`;

/**
 * The label given to the tick box ends with the subject, and so with the row's number, which
 * `toggleTick` searches for.
 */
class Rows extends ListPresenter<Row> {
  protected tile(row: Row) {
    return tileContent(row, this.tickBox(row, 'icon-secure-email', `Select ${row.subject}`));
  }
}

/** Runs `act` in the next frame, and resolves once that frame is painted. */
const painted = (act = () => {}) =>
  new Promise<void>((resolve) => {
    // `act` changes the page just before the frame is rendered. The message is posted after it and
    // arrives as a task of its own, so the promise can't resolve before `act` has run.
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => resolve();
      act();
      port2.postMessage(undefined);
    });
  });

/** The measured operations. `round` is the number of the repetition, and selects the row or page. */
interface LongList {
  load(): Promise<void>;
  requestPage(): void;
  addPage(round: number): void;
  /** While any row is ticked, all rows show their checkboxes. */
  toggleTick(round: number): void;
  change(round: number): void;
}

/** The list engine, set up as a feature would. Responses are published by hand. */
function engineList(): LongList {
  // Holds the latest search of the list. It stays undefined until the list first asks, and
  // `answer` sends its parameters back with the results.
  let request: ListRequestParams | undefined;
  const answer = (results: Message[]) => {
    // The totals announce nine pages of 5,000 rows, 45,000 in all, so that more remain to be asked
    // for after the first.
    const page = { currentPage: request?.page, pageSize: loaded, totalItems: 9 * loaded, totalPages: 9, results };
    vent.pub('api:search:messages:complete', page as never, { ...request });
  };
  return {
    async load() {
      addSlices({ currentList: currentListSlice });
      provide({ platformInfo: new PlatformInfo(), portalPermissionsManager: {} as never });
      App.Globals.route = { module: 'm', folder: 'am' };
      // The listener has to stand before the list is created. A search published earlier would go
      // unrecorded, and the loop below would wait for it in vain.
      vent.on('api:search:messages', (params) => {
        request = params;
      });
      App.listFactory = new ListFactory();
      App.listFactory.create({
        cmd: 'search:messages',
        ListPresenter: Rows,
        supportCheckboxSelect: true,
        // The results arrive as messages and become rows here, once per response, so `tile` gets a
        // finished date text and formats nothing itself.
        refactorList: ({ results }) => (results as Message[]).map(makeRow),
      });
      // The search need not come within `create`, so frames are let pass until it has been
      // recorded.
      while (!request) await painted();
      answer(messages(0, loaded));
    },
    requestPage: () => vent.pub('list:get:next:page'),
    // Round 0 adds messages 5000 to 5024, round 1 adds 5025 to 5049. A repeated round would bring
    // guids that the list already holds.
    addPage: (round) => answer(messages(loaded + round * pageSize, pageSize)),
    // The space before the number keeps round 7 from finding row 17. A row renamed by `change` has
    // no number at the end of its subject, so it needs a round of its own.
    toggleTick: (round) => document.querySelector<HTMLElement>(`[aria-label$=' ${round}']`)!.click(),
    change: (round) => App.listFactory.actions.updateListItem(`message-${round}`, makeRow(message(round, 'Changed'))),
  };
}

/** The baseline: the same rows, changed by direct DOM calls. */
function plainList(): LongList {
  const list = document.getElementById('moduleListRegion')!;
  const box = html`
    <label class="tile-icon-container">
      <input class="checkbox" type="checkbox" aria-label="Select"><span class="tile-icon icon-secure-email"></span>
    </label>`;
  // The template is rendered once, and the tiles are clones of the result with their own subject
  // and date. This keeps the cost of the template engine out of the baseline's rows.
  const pattern = document.createElement('li');
  pattern.className = 'tile';
  render(tileContent(makeRow(message(0)), box), pattern);
  const makeTile = (one: Message) => {
    const { subject, dateText } = makeRow(one);
    const tile = pattern.cloneNode(true) as HTMLElement;
    tile.querySelector('.subject')!.textContent = subject;
    tile.querySelector('.date')!.textContent = dateText;
    return tile;
  };
  return {
    load: async () => list.append(...messages(0, loaded).map(makeTile)),
    // There is nobody to ask here: `addPage` makes the rows itself.
    requestPage() {},
    addPage: (round) => list.append(...messages(loaded + round * pageSize, pageSize).map(makeTile)),
    toggleTick(round) {
      // `toggle` returns the new state, which then sets the checkbox and the class on the list's
      // parent, so that the three agree.
      const isTicked = list.children[round]!.classList.toggle('checked');
      list.children[round]!.querySelector('input')!.checked = isTicked;
      list.parentElement!.classList.toggle('show-all-checkbox', isTicked);
    },
    change(round) {
      list.children[round]!.querySelector('.subject')!.textContent = 'Changed';
    },
  };
}

declare global {
  interface Window {
    /** Renders the list with its first 5,000 rows. */
    openList(kind: 'engine' | 'plain'): Promise<void>;
    /** Runs one operation, and resolves once its result is painted. */
    useList(action: Exclude<keyof LongList, 'load'>, round: number): Promise<void>;
  }
}

/**
 * Set by `openList`, which must have run before the first `useList`.
 */
let list: LongList;

window.openList = async (kind) => {
  list = kind === 'engine' ? engineList() : plainList();
  await list.load();
  // The rows exist by now but may not be drawn yet. Waiting here keeps their first paint out of
  // the next operation.
  await painted();
};

window.useList = (action, round) => painted(() => list[action](round));
