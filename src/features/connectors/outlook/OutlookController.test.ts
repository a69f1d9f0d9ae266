import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { Folders, type RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { openDownload } from '#widgets/files/download/openDownload';
import type { OutlookController } from './OutlookController';

vi.mock('#widgets/files/download/openDownload', () => ({ openDownload: vi.fn() }));

const downloadUrl = '@microsoft.graph.downloadUrl';
const lease = {
  id: 'lease',
  name: 'Lease.txt',
  file: {},
  parentReference: { driveId: 'drive' },
  [downloadUrl]: 'https://files.example/old',
};
const libraries = { value: [{ id: 'drive', name: 'Documents', driveType: 'documentLibrary' }] };
const folder = (displayName: string, totalItemCount: number, unreadItemCount: number) => ({
  id: displayName,
  displayName,
  totalItemCount,
  unreadItemCount,
  childFolderCount: 0,
});

/** The simulated Graph: records, or the status of a refusal, by path. */
let graph: Record<string, object | number>;
let controller: OutlookController;

beforeEach(async () => {
  vi.stubGlobal('location', new URL('https://quorvel.example/acme/'));
  graph = {
    me: { mail: 'petra@acme.example' },
    'me/mailFolders': { value: [folder('Inbox', 60, 4), folder('Drafts', 1, 0)] },
    'me/drive/root/children': { value: [lease] },
    'sites/root': { siteCollection: { hostname: 'acme' } },
    'sites/acme/drives': libraries,
    'drives/drive/root/children': { value: [lease] },
  };
  vi.stubGlobal('fetch', async (url: string) => {
    const answer = graph[url.replace(/^.*\/v1\.0\/|\?.*$/g, '')] ?? 404;
    return typeof answer === 'number' ? new Response('', { status: answer }) : Response.json(answer);
  });
  App.setPref({ outlookHash: JSON.stringify({ access_token: 'token' }) });
  controller = new (await import('./OutlookController')).OutlookController();
  await controller.account.restore();
});

afterEach(() => {
  controller.account.destroy();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

type List = '' | ':drive' | ':sharepoint' | ':contacts';

const search = (list: List, request: object = {}) =>
  new Promise((resolve) => {
    vent.once(`api:search:outlook${list}:complete`, (...answer: unknown[]) => resolve(answer[0]));
    vent.pub(`api:search:outlook${list}`, { filter: { types: 'a' }, ...request });
  });

it.each([
  [':drive', 'me/drive/root/children'],
  [':sharepoint', 'sites/root'],
  [':sharepoint', 'sites/acme/drives'],
  [':contacts', 'users'],
] as const)('tells an outage from an empty list: outlook%s, %s', async (list, path) => {
  graph[path] = 503;
  expect(await search(list)).toMatchObject({ responseStatus: { errorCode: '503' } });
  // As for a request without a response, the list then keeps its rows and shows no alert.
  expect(await search(list, { softRefresh: true })).toMatchObject({ responseStatus: { errorCode: 0 } });
  graph[path] = 403;
  expect(await search(list)).toMatchObject({ results: [] });
});

it.each([
  ['onedrive', ':drive'],
  ['sharepoint', ':sharepoint'],
] as const)('reads the download address of a %s file again when it has expired', async (type, list) => {
  vi.useFakeTimers({ toFake: ['Date'] });
  await search(list);
  graph['drives/drive/items/lease'] = { ...lease, [downloadUrl]: 'https://files.example/new' };
  const download = () => vent.pub('download:outlook:file', { type, guid: 'lease' });
  download();
  expect(openDownload).toHaveBeenLastCalledWith('https://files.example/old');
  vi.setSystemTime(Date.now() + 60 * 60_000);
  download();
  await expect.poll(() => vi.mocked(openDownload).mock.lastCall).toEqual(['https://files.example/new']);

  graph['drives/drive/items/lease'] = 404;
  const onAlert = vi.fn();
  vent.once('alert:event', onAlert);
  download();
  await expect.poll(() => onAlert.mock.calls).toMatchObject([[{ title: 'Unable to download' }]]);
});

it('updates the counts of the listed folder, not of the one on screen', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  graph['me/mailFolders/Drafts/messages'] = { value: [] };
  graph['me/mailFolders/Drafts'] = folder('Drafts', 3, 1);
  App.Globals.route = { module: 'o', folder: 'inbox' } as RouteRecord;
  expect(await search('', { filter: { types: 'drafts' } })).toMatchObject({ totalItems: 1 });
  await vi.advanceTimersByTimeAsync(5000);
  await expect.poll(() => Folders.o?.byNameCount).toEqual({ Inbox: 4, Drafts: 3 });
});

it('finds the standard folders of a mailbox in another language', async () => {
  const names = { inbox: 'Posteingang', drafts: 'Entwürfe', sentitems: 'Gesendete Elemente' };
  const folders = Object.values(names).map((name) => folder(name, 2, 1));
  graph['me/mailFolders'] = { value: [folder('Archiv', 0, 0), ...folders] };
  for (const [index, name] of Object.keys(names).entries()) graph[`me/mailFolders/${name}`] = folders[index]!;
  await new Promise((done) => vent.pub('outlook:create:folder', 'Reads the tree again', done));
  await expect
    .poll(() => Folders.o)
    .toMatchObject({
      default: 'Posteingang',
      byId: { inbox: 'Posteingang', drafts: 'Entwürfe', 'sent items': 'Gesendete Elemente', archiv: 'Archiv' },
      byName: { Drafts: 'drafts', 'Sent Items': 'sent items' },
      byNameCount: { Posteingang: 1, Entwürfe: 2 },
    });
});
