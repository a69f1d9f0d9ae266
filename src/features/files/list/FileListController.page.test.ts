import { afterEach, expect, it, vi } from 'vitest';
import { provide } from '#app/App';
import { addSlices, store } from '#app/store';
import { type AppEvents, vent } from '#base/bus';
import type { ListFactory } from '#list/ListFactory';
import { currentListActions, currentListSlice } from '#list/rows/currentList';
import { Locale } from '#locale/Locale';
import { fileListRow } from '#model/files/fileListRow';
import { fakeFile, fakePortal, PETRA } from '#model/testing/fakePortal';
import { failure } from '#service/transport/answer';
import { FileListController } from './FileListController';
import { getTrackingDetailsList, openRefusal } from './fileRowRules';

const ears = {};
const permissions = { isMessageTrackingEnabled: true, defaultMessageFileSizeBytes: 50, maxMessageFileSizeBytes: 80 };
const trackingSummary = { totalRecipients: 2, totalSeen: 1, totalDownloaded: 1 };

afterEach(() => {
  vent.destroy(ears);
  vi.useRealTimers();
});

it('refetches a listed file after a change notice, also across an expired session', async () => {
  vi.useFakeTimers();
  fakePortal({ route: { module: 'f', folder: 'a' }, permissions });
  addSlices({ currentList: currentListSlice });
  const listFactory = { create: vi.fn(), destroy: vi.fn() } as unknown as ListFactory;
  provide({ listFactory, checkSessionExpiredAPI: vi.fn((_, retry) => retry()) });
  const requests: Array<AppEvents['api:search:attachments:single']> = [];
  vent.on('api:search:attachments:single', (...request) => requests.push(request), ears);
  const controller = new FileListController();
  currentListActions.setCurrentList([{ title: '', collection: [fileListRow(fakeFile())] }]);

  vent.pub('notification:payload:subscription', 'not-listed');
  vent.pub('notification:payload:subscription', 'aa-01');
  vi.runAllTimers();
  requests[0]![1]!(failure('811', 'Expired'), {});
  requests[1]![1]!({ results: [fakeFile({ trackingSummary })] } as never, {});
  await vi.advanceTimersByTimeAsync(0);
  vent.pub('file:item:unlock:update', fakeFile());
  expect(requests.map(([{ filter }]) => filter?.attachmentGuids)).toEqual([['aa01'], ['aa01']]);
  expect(store.getState().currentList.find('aa01')).toMatchObject({ seenSummary: '1 of 2' });
  controller.destroy();
});

it.each<[Parameters<typeof fakeFile>[0], string | undefined]>([
  [{ fileSize: 49 }, undefined],
  [{ fileSize: 50 }, Locale.FileList.DEACTIVATED_TITLE],
  [{ fileSize: 1, status: 'Deleted' }, Locale.Trackleaf.ATTACHMENT_DELETED],
  [{ fileSize: 1, status: 'Deleted', uploadedBy: PETRA }, undefined],
])('with large files switched off, a click on %j is refused with %s', (fields, title) => {
  fakePortal({ permissions });
  expect(openRefusal(fileListRow(fakeFile(fields)))?.title).toBe(title);
});

it.each([
  [{}, ['0 of 2', '1 of 2', '0 of 2']],
  [{ status: 'Deleted' as const, canPreview: false }, ['N/A', 'Recalled', 'N/A']],
])('shows the tracking of %j as %j', (fields, values) => {
  fakePortal({ permissions });
  const details = getTrackingDetailsList(fileListRow(fakeFile({ trackingSummary, ...fields })));
  expect(details.map(({ value }) => value)).toEqual(values);
});
