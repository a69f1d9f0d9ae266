import { expect, it, onTestFinished } from 'vitest';
import { App } from '#app/App';
import { addSlices, store } from '#app/store';
import { type AppEvents, vent } from '#base/bus';
import { currentListActions, currentListSlice } from '#list/rows/currentList';
import { fileListRow } from '#model/files/fileListRow';
import { fakeFile, fakePortal } from '#model/testing/fakePortal';
import { FileRowUpdates } from './FileRowUpdates';

it('names the people of rows that arrived before the contacts', () => {
  fakePortal();
  addSlices({ currentList: currentListSlice });
  let callback: AppEvents['getall:usercontacts'][0];
  vent.once('getall:usercontacts', (onLoaded) => (callback = onLoaded));
  const updates = new FileRowUpdates('api:search:attachments:single', fileListRow);
  onTestFinished(() => updates.destroy());
  currentListActions.setCurrentList([{ title: '', collection: [fileListRow(fakeFile())] }]);
  const row = () => store.getState().currentList.find('aa01');
  expect(row()).toMatchObject({ displayName: 'gustav' });

  App.userContactsController!.getContactByKey = () => ({ firstName: 'Gustav', lastName: 'Gastmann' }) as never;
  callback?.([]);
  expect(row()).toMatchObject({ displayName: 'Gustav Gastmann' });
});
