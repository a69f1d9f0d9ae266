import fc from 'fast-check';
import { expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { store } from '#app/store';
import { vent } from '#base/bus';
import type { Removal } from '#service/messages/requestRemoval';
import { currentListActions } from './rows/currentList';
import type { ListItem } from './rows/ListItem';
import { removeMessages } from './rows/removeItems';
import { FakeMailbox, folders } from './testing/FakeMailbox';
import { go, list, nextPage, panel, shown, start, tick, ticked, untick, useFakeList } from './testing/fakeList';

useFakeList();
vi.mock('#view/announce');

let mailbox: FakeMailbox;
/** The folder has changed, and the list may not know yet. */
let hasChanges: boolean;
/** Another client has changed the folder, on a page that the list may not read again. */
let isChangedElsewhere: boolean;

const folder = () => App.Globals.route!.folder!;
const pick = <T>(all: readonly T[], index: number) => all[index % all.length];
const removalOf = (n: number): Removal => {
  if (folder() !== 't') return 'trash';
  return n % 2 ? 'restore' : 'forever';
};
const markedRows = (isMarked: (row: ListItem) => unknown) =>
  store.getState().currentList.flatList.flatMap((row) => (!row.isHeading && isMarked(row) ? row.guid : []));

/** What can happen to a list. Each step gets a random number for its details. */
const steps = {
  scroll: nextPage,
  tick(n: number) {
    if (panel === 'rows') tick(...shown().slice(n % 7, (n % 7) + 1 + (n % 30)));
  },
  untick: (n: number) => untick(pick(ticked(), n) ?? ''),
  move: () => vent.pub('list:move:checked:items', folders.find((other) => other !== folder())!),
  delete: (n: number) => vent.pub('list:delete:checked:items', removalOf(n)),
  deleteOpen(n: number) {
    const { guid } = App.Globals.route!;
    if (guid && shown().includes(guid)) void removeMessages([guid], removalOf(n));
  },
  arrive: (n: number) => mailbox.add(folder(), n % 5 === 0 ? 30 : n % 5),
  changeElsewhere(n: number) {
    mailbox.changeElsewhere(n);
    isChangedElsewhere = true;
  },
  refresh: () => vent.pub('refresh:module:list', true),
  reload: () => vent.pub('refresh:module:list', false),
  force: (n: number) => vent.pub('force:refresh:module:list', n % 2 === 0),
  search: (n: number) => vent.pub('search:module:list', { keyword: n % 2 ? '1' : '' }),
  open(n: number) {
    const guid = pick(mailbox.contents(folder()), n) ?? null;
    go({ guid });
    if (guid && shown().includes(guid) && mailbox.read(guid)) currentListActions.setIsRead(guid, guid);
  },
  close: () => go({ guid: null }),
  changeFolder(n: number) {
    const other = pick(
      folders.filter((one) => one !== folder()),
      n,
    )!;
    go({ folder: other, guid: n % 2 ? pick(mailbox.contents(other), n) : null }, { hasFolderChanged: true });
  },
  wait: (n: number) => vi.advanceTimersByTime(pick([10, 1500, 5000], n)!),
  /** The service handles a request, whose response is still on its way. */
  handle: (n: number) => mailbox.handle(n),
  respond: (n: number) => mailbox.respond(n),
  fail: (n: number) => mailbox.fail(n),
  lose: (n: number) => mailbox.lose(n),
  /** Responses that are on their way get lost, and so does every request until the connection is back. */
  disconnect() {
    mailbox.isConnected = false;
  },
  reconnect,
  settle,
  scrollToEnd,
};

/** The page then fetches what it has missed. */
function reconnect(): void {
  if (mailbox.isConnected) return;
  mailbox.isConnected = true;
  vent.pub('refresh:module:list', true, 'network-resume');
}

/** Runs the promise callbacks that are due. */
async function flush(): Promise<void> {
  for (let turn = 0; turn < 30; turn++) await undefined;
}

async function settle(): Promise<void> {
  do {
    while (mailbox.isBusy) {
      mailbox.respond(0);
      await flush();
    }
    vi.advanceTimersByTime(5010);
    await flush();
  } while (mailbox.isBusy);
}

function contents(): string[] {
  let keyword = '';
  vent.pub('get:search:module:list:filter', ({ searchCriteria = '' }) => {
    keyword = searchCriteria;
  });
  return mailbox.contents(folder(), keyword);
}

async function scrollToEnd(): Promise<void> {
  reconnect();
  await settle();
  // the user retries after a failure; changes are announced, and shown once no row is checked
  if (panel === 'failed') vent.pub('refresh:module:list', false);
  else if (hasChanges) {
    untick(...ticked());
    vent.pub('refresh:module:list', true);
  }
  hasChanges = false;
  await settle();
  // a background refresh reads the first page only
  if (isChangedElsewhere) {
    expect(shown().slice(0, 25)).toEqual(contents().slice(0, 25));
    isChangedElsewhere = false;
    vent.pub('refresh:module:list', false);
    await settle();
  }
  for (nextPage(); mailbox.isBusy; nextPage()) await settle();
  const guids = contents();
  expect([panel, shown()]).toEqual([guids.length > 0 ? 'rows' : 'empty', guids]);
  expect(markedRows((row) => row.isRead)).toEqual(guids.filter((guid) => mailbox.isRead(guid)));
}

function checkInvariants(): void {
  const rows = shown();
  expect(new Set(rows).size, 'no row twice').toBe(rows.length);
  expect(
    markedRows((row) => row.isChecked)
      .sort()
      .join(),
    'every tick on a shown row',
  ).toBe(ticked().sort().join());
  const open = rows.find((guid) => guid === App.Globals.route?.guid) ?? '';
  expect(markedRows((row) => row.meta?.isSelected).join(), "the selection is the route's").toBe(open);
}

const step = fc.tuple(fc.constantFrom(...(Object.keys(steps) as Array<keyof typeof steps>)), fc.nat(99));

it('keeps rows, ticks, selection and paging consistent through any sequence of events', async () => {
  const run = async (size: number, sequence: Array<[keyof typeof steps, number]>) => {
    App.Globals.route = { module: 'm', folder: folders[0] };
    mailbox = new FakeMailbox(() => {
      hasChanges = true;
    });
    for (const name of folders) mailbox.add(name, size);
    hasChanges = isChangedElsewhere = false;
    start({ supportAutoRefreshPolling: true, onMoveItems: (...move) => mailbox.move(folder(), ...move) });
    try {
      await settle();
      for (const [name, n] of [...sequence, ['scrollToEnd', 0] as const]) {
        await steps[name](n);
        await flush();
        checkInvariants();
      }
    } finally {
      list?.destroy();
      mailbox.destroy();
    }
  };
  const sequences = fc.array(step, { maxLength: 40, size: 'max' });
  await fc.assert(fc.asyncProperty(fc.constantFrom(3, 26, 37, 80), sequences, run), { seed: 1, numRuns: 3000 });
});
