import { afterEach, expect, it } from 'vitest';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import { currentListActions, currentListSlice } from '#list/rows/currentList';
import { Upload } from '#model/files/Upload';
import { CalendarListView } from './CalendarListView';
import { connectRow } from './calendarRow';
import { outlookCalendar } from './outlookCalendar';

afterEach(() => {
  Upload.clean = true;
});

it.each([
  [true, 'connect'],
  [false, 'Unable to connect'],
])('connects from the prompt only while no upload runs (clean: %s)', (isClean, expected) => {
  addSlices({ currentList: currentListSlice });
  currentListActions.setCurrentList([{ title: '', collection: [connectRow('Connect')] }]);
  const view = new CalendarListView(document.createElement('div'), {
    cmd: 'search:outlook:calendar',
    provider: outlookCalendar,
  });
  const heard: unknown[] = [];
  vent.on('outlook:connect', () => heard.push('connect'), view);
  vent.on('alert:event', ({ title }) => heard.push(title), view);
  view.mount();
  Upload.clean = isClean;
  view.root.querySelector('button')!.click();
  view.destroy();
  expect(heard).toEqual([expected]);
});
