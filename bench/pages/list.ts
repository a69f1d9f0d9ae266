// A long list, the program's or a plain element with the same rows, for scripts/bench.mjs to use.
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
import '#locale/testing/useEnglish';
import type { ListRequestParams } from '#service/transport/search';

interface Message extends ListItem {
  subject: string;
}

interface Row extends Message {
  dateText: string;
}

const loaded = 5000;
const pageSize = 25;
const minute = 60_000;
const message = (place: number, subject = `Settlement agreement ${place}`): Message => ({
  guid: `message-${place}`,
  date: Date.now() - place * 10 * minute,
  subject,
});
const messages = (from: number, count: number) => Array.from({ length: count }, (_, place) => message(from + place));
const makeRow = (one: Message): Row => ({ ...one, dateText: dateUtils.getShortDate(one.date) });

const tileContent = ({ subject, dateText }: Row, box: unknown) => html`
  <div class="tile-details-holder">
    ${box}
    <a class="content-container" href="#contentRegion">
      <span class="line name">Mara Lindqvist</span>
      <span class="line subject">${subject}</span>
      <time class="line date">${dateText}</time>
    </a>
  </div>`;

class Rows extends ListPresenter<Row> {
  protected tile(row: Row) {
    return tileContent(row, this.tickBox(row, 'icon-secure-email', `Select ${row.subject}`));
  }
}

/** Does something in a frame of its own, and waits until that has been painted. */
const painted = (act = () => {}) =>
  new Promise<void>((resolve) => {
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => resolve();
      act();
      port2.postMessage(undefined);
    });
  });

/** A long list, and what may happen in it. `round` counts the times. */
interface LongList {
  load(): Promise<void>;
  askForPage(): void;
  addPage(round: number): void;
  /** Or takes the tick away. While one is there, all rows show their boxes. */
  tick(round: number): void;
  change(round: number): void;
}

/** The list as a module declares it, with a service that answers when it is told to. */
function programList(): LongList {
  let request: ListRequestParams | undefined;
  const answer = (results: Message[]) => {
    const page = { currentPage: request?.page, pageSize: loaded, totalItems: 9 * loaded, totalPages: 9, results };
    vent.pub('api:search:messages:complete', page as never, { ...request });
  };
  return {
    async load() {
      addSlices({ currentList: currentListSlice });
      provide({ platformInfo: new PlatformInfo() });
      App.Globals.route = { module: 'm', folder: 'am' };
      vent.on('api:search:messages', (params) => {
        request = params;
      });
      App.listFactory = new ListFactory();
      App.listFactory.create({
        cmd: 'search:messages',
        ListPresenter: Rows,
        supportCheckboxSelect: true,
        refactorList: ({ results }) => (results as Message[]).map(makeRow),
      });
      while (!request) await painted();
      answer(messages(0, loaded));
    },
    askForPage: () => vent.pub('list:get:next:page'),
    addPage: (round) => answer(messages(loaded + round * pageSize, pageSize)),
    tick: (round) => document.querySelector<HTMLElement>(`[aria-label$=' ${round}']`)!.click(),
    change: (round) => App.listFactory.actions.updateListItem(`message-${round}`, makeRow(message(round, 'Changed'))),
  };
}

/** The same rows in an element that is changed by hand. */
function plainList(): LongList {
  const list = document.getElementById('moduleListRegion')!;
  const box = html`
    <label class="tile-icon-container">
      <input class="checkbox" type="checkbox" aria-label="Select"><span class="tile-icon icon-secure-email"></span>
    </label>`;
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
    askForPage() {},
    addPage: (round) => list.append(...messages(loaded + round * pageSize, pageSize).map(makeTile)),
    tick(round) {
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
    /** Fills the list, the program's or the plain one. */
    openList(kind: 'program' | 'plain'): Promise<void>;
    /** Does one thing in the open list, and waits until it has been painted. */
    useList(what: Exclude<keyof LongList, 'load'>, round: number): Promise<void>;
  }
}

let list: LongList;

window.openList = async (kind) => {
  list = kind === 'program' ? programList() : plainList();
  await list.load();
  await painted();
};

window.useList = (what, round) => painted(() => list[what](round));
