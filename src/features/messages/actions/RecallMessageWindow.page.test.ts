import { afterEach, expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { vent } from '#base/bus';
import { RecallMessageWindow } from './RecallMessageWindow';

const ears = {};
let heard: unknown[][] = [];
let open: RecallMessageWindow;

function ask(more: { rootGuid?: string | false; parentGuid?: string | false } = {}): void {
  vent.on('view:message:module:recall:message', (...recall) => heard.push(recall), ears);
  open = new RecallMessageWindow({ totalMsgs: 3, totalFiles: 2, totalEsignatures: 0, msgGuid: 'reply', ...more });
  open.show();
}

const press = (name: string) =>
  userEvent.click([...open.root.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === name)!);

afterEach(() => {
  open.destroy();
  vent.destroy(ears);
  heard = [];
});

it.each([
  ['Recall just this message', { rootGuid: 'first' }, 'reply', true],
  ['Recall just this message', { rootGuid: false, parentGuid: 'answered' } as const, 'answered', true],
  ['Yes, do a Total Recall', { rootGuid: 'first', parentGuid: 'answered' }, 'first', false],
  ['Yes, do a Total Recall', { parentGuid: 'answered' }, 'reply', false],
])('recalls the right message: %s %o', async (name, guids, guid, isSingle) => {
  ask(guids);
  await userEvent.keyboard('Wrong address');
  await press(name);
  expect([heard, open.root.isConnected]).toEqual([[['Wrong address', guid, isSingle]], false]);
});

it.each([
  ['Escape', () => userEvent.keyboard('{Escape}')],
  ['Cancel', () => press('Cancel')],
])('recalls nothing after %s', async (_, leave) => {
  ask();
  expect([...open.root.querySelectorAll('li')].map(({ textContent }) => textContent)).toEqual([
    '3 message(s) will be recalled',
    '2 secure file(s) will stop being shared',
    '0 Document(s) for Approval will stop being shared',
  ]);
  await leave();
  expect([heard, open.root.isConnected]).toEqual([[], false]);
});
