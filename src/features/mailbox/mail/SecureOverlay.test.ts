import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import type { PortalPermissionsManager } from '#app/permissions/permissionManagers';
import { portalSlice } from '#app/portal/portalInfo';
import { addSlices, store } from '#app/store';
import { type AppEvents, vent } from '#base/bus';
import { currentListActions, currentListSlice } from '#list/rows/currentList';
import type { MailListRow } from './mailRow';
import { SecureOverlay } from './SecureOverlay';

const [first, second] = ['1', '2'].map((digit) => digit.repeat(32)) as [string, string];
const mailOf = (secureGuid: string): MailListRow => ({
  ...{ guid: `mail-${secureGuid[0]}`, type: 'secure-portal', action: 'acme', displayName: 'Petra', secureGuid },
  ...{ subject: 'notice', date: '2026-03-05T08:00:00Z' },
});
const record = (guid: string, subject: string) => ({
  ...{ guid, subject, date: '2026-03-05T08:00:00Z', status: 'Active', retrieved: true },
  ...{ sender: { email: 'petra@acme.example' }, to: [], cc: [], bcc: [], attachments: [] },
});

const ears = {};
let lookups: Array<(answer: object) => void>;

const settled = () => vi.advanceTimersByTimeAsync(0);
let overlay: SecureOverlay;

beforeEach(() => {
  vi.useFakeTimers();
  addSlices({ currentList: currentListSlice, portal: portalSlice });
  App.portalPermissionsManager = {} as PortalPermissionsManager;
  App.Globals.route = { module: 'o', folder: 'inbox' };
  lookups = [];
  const onLookup = (...[, callback]: AppEvents['api:search:messages:single']) => lookups.push(callback as () => void);
  vent.on('api:search:messages:single', onLookup, ears);
  overlay = new SecureOverlay({ showRecipientFolders: [], action: 'Office365' });
});

afterEach(() => {
  overlay.destroy();
  vent.destroy(ears);
  currentListActions.resetList();
  App.Globals.route = null;
  vi.useRealTimers();
});

it('ignores a response that a later one about the same message has overtaken', async () => {
  const mails = [first, second].map(mailOf);
  currentListActions.setCurrentList([{ title: 'TODAY', collection: mails }]);
  overlay.addPage(mails.map((row) => ({ row, isOwn: true })));
  vent.pub('notification:payload:subscription', first);
  vi.advanceTimersByTime(5000);
  lookups[1]!({ results: [record(first, 'newest')] });
  await settled();
  lookups[0]!({ results: [record(first, 'old'), record(second, 'new')] });
  await settled();
  const rows = store.getState().currentList.list.flatMap(({ collection }) => collection as MailListRow[]);
  expect(rows.map(({ subject }) => subject)).toEqual(['newest', 'new']);
});

it('gives the mail of a message that the portal does not have an ordinary row', async () => {
  const mails = [first, second].map((guid) => ({ ...mailOf(guid), penIcon: 'https://acme.example/logo' }));
  currentListActions.setCurrentList([{ title: 'TODAY', collection: mails }]);
  overlay.addPage(mails.map((row) => ({ row, isOwn: true })));
  lookups[0]!({ results: [record(second, 'new')] });
  await settled();
  const rows = store.getState().currentList.list.flatMap(({ collection }) => collection as MailListRow[]);
  const looks = (all: MailListRow[]) => all.map(({ type, action, penIcon }) => [type, action, Boolean(penIcon)]);
  expect(looks(rows)[0]).toEqual(['basic', 'Office365', false]);
  // the next page brings the same mails again
  expect(looks(mails.map((row) => overlay.checked(row)))).toEqual([
    ['basic', 'Office365', false],
    ['secure-portal', 'acme', true],
  ]);
});
