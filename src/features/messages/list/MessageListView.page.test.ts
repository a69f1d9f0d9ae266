import { afterEach, beforeEach, expect, it, onTestFinished } from 'vitest';
import { App, provide } from '#app/App';
import type { PortalPermissionsManager } from '#app/permissions/permissionManagers';
import { portalSlice } from '#app/portal/portalInfo';
import type { RouteRecord } from '#app/routing/route';
import { addSlices, store } from '#app/store';
import { vent } from '#base/bus';
import { currentListActions, currentListSlice } from '#list/rows/currentList';
import { localeSlice } from '#locale/Locale';
import { type MessageRow, messageRow } from '#model/messages/messageRow';
import type { AttachmentRecord } from '#service/attachments/AttachmentRecord';
import type { MessageListItem } from '#service/messages/MessageRecord';
import { pageOwner } from '#service/session/pageOwner';
import { MessageListView } from './MessageListView';

const root = document.createElement('ul');
let view: MessageListView;
let route: RouteRecord | undefined;

const message: MessageListItem = {
  guid: 'a',
  subject: 'Clocks',
  date: '2026-03-05T08:00:00Z',
  status: 'Active',
  sender: { email: 'gustav@acme.example' },
  to: [],
  cc: [],
  bcc: [],
  attachments: [{ guid: 'f', fileName: 'Offer.pdf', fileSize: 1536, type: 'Normal' } as AttachmentRecord],
  retrieved: true,
};
const show = (changes: Partial<MessageRow> = {}) =>
  currentListActions.setCurrentList([{ title: 'TODAY', collection: [messageRow({ ...message, ...changes }, false)] }]);
const filesButton = () => root.querySelector<HTMLElement>('.attachments-line');
const files = () =>
  [...root.querySelectorAll('.attachment')].map((one) => one.textContent?.replace(/\s+/g, ' ').trim());

beforeEach(() => {
  addSlices({ currentList: currentListSlice, locale: localeSlice, portal: portalSlice });
  document.body.append(root);
  route = undefined;
  pageOwner.emailAddress = 'petra@acme.example';
  provide({ portalPermissionsManager: { isMessageTrackingEnabled: true } as PortalPermissionsManager });
  vent.on('app:set:route', (asked) => (route = asked), root);
  App.Globals.route = { module: 'm', folder: 'am' };
  view = new MessageListView(root, { cmd: 'search:messages' });
  view.mount();
});

afterEach(() => {
  view.destroy();
  vent.destroy(root);
  currentListActions.resetList();
  root.remove();
  pageOwner.emailAddress = undefined;
});

const label = '5a0c6a527a5e4c559a0e0d4f3b1c0001';
const draft = { method: 'Sent', status: 'Draft' } as const;

it.each<[string, string, Partial<MessageListItem>, string]>([
  ['a message', 'am', {}, 'v'],
  ['a draft', 'd', {}, 'c'],
  ['a draft in a label', label, draft, 'c'],
  ['a draft in the trash', 't', draft, 'v'],
])('opens %s', (_, folder, changes, action) => {
  App.Globals.route = { module: 'm', folder };
  show(changes);
  const link = root.querySelector<HTMLAnchorElement>('.content-container')!;
  expect(link.getAttribute('href')).toBe(`#m/${folder}/${action}/a/`);
  link.click();
  expect(route).toEqual({ action, guid: 'a', subAction: null });
});

it('expands the attachments of a message until the folder changes', () => {
  show();
  filesButton()!.click();
  expect(files()).toEqual(['Offer.pdf 1.50 KB']);
  filesButton()!.click();
  expect(files()).toEqual([]);
  filesButton()!.click();
  currentListActions.setCurrentList([]);
  show();
  expect(files()).toEqual([]);
});

it('hides the details of a message recalled by another user, also those that are open', () => {
  const tracking = {
    trackingSummary: { totalRetrieved: 1 },
    messageOptions: { allowTracking: true, shareTracking: true },
  };
  show(tracking);
  filesButton()!.click();
  root.querySelector<HTMLElement>('.tracking-summary')!.click();
  const details = () => [files().length, root.querySelectorAll('.TrackingListView').length];
  expect(details()).toEqual([1, 1]);
  currentListActions.updateListItem('a', messageRow({ ...message, ...tracking, status: 'Recalled' }, false));
  expect([filesButton(), ...details()]).toEqual([null, 0, 0]);
  show({ status: 'Recalled', sender: { email: 'petra@acme.example' } });
  expect(filesButton()?.textContent).toContain('PDF');
});

it('marks a message with the icon of its portal, if there is one, unless it was recalled', () => {
  const icon = () => root.querySelector('.tile-icon')!;
  show();
  expect(icon().className).toContain('icon-secure-email');
  store.dispatch({ type: 'GET_PORTAL_INFO', portal: { penIcon: '/images/quorvel-icon.svg' } });
  onTestFinished(() => void store.dispatch({ type: 'GET_PORTAL_INFO', portal: { penIcon: undefined } }));
  show();
  expect(icon().querySelector('img')?.getAttribute('src')).toBe('/images/quorvel-icon.svg');
  show({ status: 'Recalled' });
  expect(icon().className).toContain('icon-recall');
});

it('says in the link whether a message is unread', () => {
  const linkText = () => root.querySelector('.content-container')!.textContent!.replace(/\s+/g, ' ').trim();
  show({ retrieved: false } as Partial<MessageRow>);
  expect(linkText()).toMatch(/^Unread: gustav/i);
  show();
  expect(linkText()).toMatch(/^gustav/i);
});
