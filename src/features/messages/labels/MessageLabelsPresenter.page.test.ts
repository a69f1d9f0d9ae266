import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { provide } from '#app/App';
import { Folders } from '#app/routing/route';
import { vent } from '#base/bus';
import { type LabelRecord, ServiceLabel } from '#service/messages/ServiceLabel';
import '../../../view/styles/index.css';
import '../../../view/styles/mainPage.css';
import { MessageLabelsPresenter } from './MessageLabelsPresenter';

const label = (name: string): LabelRecord => ({ labelGuid: name.toLowerCase(), name });
const stored = (name: string, allowAssetAdd = true) => ({
  ...label(name),
  ...{ name: `${name}  `, allowAssetAdd, allowAssetRemove: true },
});

let list: HTMLElement;
let chips: MessageLabelsPresenter;

beforeEach(() => {
  provide({
    labelController: { labelList: ['Inbox', 'Clients', 'Friends'].map((name) => stored(name)) } as never,
  });
  Folders.m!.default = 'Inbox  ';
  vi.spyOn(ServiceLabel, 'addMessageLabel').mockImplementation((_, done) => void done?.({}, {}));
  vi.spyOn(ServiceLabel, 'removeMessageLabel').mockImplementation((_, done) => void done?.({}, {}));
  vi.spyOn(ServiceLabel, 'createLabel').mockImplementation(({ name }, done) => void done?.(label(name), {}));
  document.body.innerHTML = '<p style="block-size: 100px">Text</p><ul id="message-labels"></ul>';
  list = document.querySelector('ul')!;
  chips = new MessageLabelsPresenter(list, { messageGuid: 'm1', labels: [label('Inbox'), label('Clients')] });
});

afterEach(() => {
  chips.destroy();
  document.body.replaceChildren();
  Folders.m!.default = 'Inbox';
});

const textsOf = (selector: string) => [...list.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
const names = () => textsOf(':scope > li:not(.new-label)');
const attached = () => textsOf('[aria-pressed="true"]');
const isOpen = () => list.querySelector('.LabelsDropdown') !== null;
const press = (name: string) =>
  userEvent.click([...list.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === name)!);

async function openDropdown(): Promise<void> {
  await press('Add new label');
  await expect.poll(isOpen).toBe(true);
}

it('shows the labels of a message, and updates when they change', async () => {
  expect([names(), textsOf('.new-label')]).toEqual([['Verified Inbox', 'Clients'], ['Add new label']]);
  await userEvent.click(list.querySelector('[aria-label="Remove Verified Inbox"]')!);
  expect(names()).toEqual(['Clients']);
  vent.pub('message:labels:label:deleted', 'clients');
  expect(names()).toEqual([]);
  chips.showLabels([label('Inbox')]);
  expect(names()).toEqual(['Verified Inbox']);
});

it('removes one label by Enter, not also the next one by another Enter', async () => {
  list.querySelector<HTMLElement>('[aria-label="Remove Verified Inbox"]')!.focus();
  await userEvent.keyboard('{Enter}');
  expect([names(), document.activeElement?.textContent.trim()]).toEqual([['Clients'], 'Add new label']);
});

it("keeps the user's changes when given the same labels again", async () => {
  const labels = [label('Clients'), label('Friends')];
  chips.showLabels(labels);
  await userEvent.click(list.querySelector('[aria-label="Remove Clients"]')!);
  chips.showLabels(labels);
  expect(names()).toEqual(['Friends']);
});

it('offers all labels, and stays open while the user chooses among them', async () => {
  await openDropdown();
  expect([textsOf('[aria-pressed]'), attached()]).toEqual([
    ['Verified Inbox', 'Clients', 'Friends'],
    ['Verified Inbox', 'Clients'],
  ]);
  chips.showLabels([label('Inbox')]);
  expect(attached()).toEqual(['Verified Inbox']);
  await press('Friends');
  const field = list.querySelector('input')!;
  await userEvent.fill(field, 'New');
  await userEvent.keyboard('{Enter}');
  expect([names(), attached(), field.value]).toEqual([
    ['Verified Inbox', 'Friends', 'New'],
    ['Verified Inbox', 'Friends', 'New'],
    '',
  ]);
});

it.each([
  ['its button once more', () => press('Add new label'), false],
  ['a click elsewhere', () => userEvent.click(document.querySelector('p')!), false],
  ['Escape', () => userEvent.keyboard('{Escape}'), false],
  [
    'a notice over the page',
    async () => {
      document.body.insertAdjacentHTML('beforeend', '<dialog><button>OK</button></dialog>');
      document.querySelector('dialog')!.showModal();
      await userEvent.click(document.querySelector('dialog button')!);
    },
    true,
  ],
])('decides whether to close the dropdown: %s', async (_, act, expected) => {
  await openDropdown();
  await act();
  expect(isOpen()).toBe(expected);
});
