import { expect, it, onTestFinished, vi } from 'vitest';
import { App } from '#app/App';
import { addSlices, store } from '#app/store';
import { vent } from '#base/bus';
import { currentListActions, currentListSlice } from '#list/rows/currentList';
import { fileListRow } from '#model/files/fileListRow';
import { fakeFile, fakePortal } from '#model/testing/fakePortal';
import { FileRowUpdates } from './FileRowUpdates';

it('names the people of rows that arrived before the contacts', () => {
  fakePortal();
  addSlices({ currentList: currentListSlice });
  const updates = new FileRowUpdates('api:search:attachments:single', fileListRow);
  onTestFinished(() => updates.destroy());
  currentListActions.setCurrentList([{ title: '', collection: [fileListRow(fakeFile())] }]);
  const row = () => store.getState().currentList.find('aa01');
  expect(row()).toMatchObject({ displayName: 'gustav' });

  App.userContactsController!.getContactByKey = () => ({ firstName: 'Gustav', lastName: 'Gastmann' }) as never;
  vent.pub('usercontacts:update');
  expect(row()).toMatchObject({ displayName: 'Gustav Gastmann' });
});

it('fetches files that change together in one request', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  fakePortal();
  addSlices({ currentList: currentListSlice });
  const files = ['aa01', 'aa02'].map((guid) => fakeFile({ guid }));
  currentListActions.setCurrentList([{ title: '', collection: files.map(fileListRow) }]);
  const updates = new FileRowUpdates('api:search:attachments:single', fileListRow);
  onTestFinished(() => updates.destroy());
  const asked: unknown[] = [];
  const changed = files.map((file) => ({ ...file, fileName: 'new.pdf', trackingSummary: {} }));
  const context = {};
  onTestFinished(() => vent.destroy(context));
  vent.on(
    'api:search:attachments:single',
    ({ filter }, done) => {
      asked.push(filter?.attachmentGuids);
      done?.({ results: changed } as never, {});
    },
    context,
  );
  for (const { guid } of files) vent.pub('notification:payload:subscription', guid);
  await vi.advanceTimersByTimeAsync(5000);
  expect(asked).toEqual([['aa01', 'aa02']]);
  expect(files.map(({ guid }) => store.getState().currentList.find(guid))).toMatchObject(
    files.map(() => ({ originalData: { fileName: 'new.pdf' } })),
  );
});
