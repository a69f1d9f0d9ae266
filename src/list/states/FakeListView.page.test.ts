import { afterEach, expect, it } from 'vitest';
import { App } from '#app/App';
import { ModuleNames, type RouteRecord } from '#app/routing/route';
import { FakeListView } from './FakeListView';

afterEach(() => {
  App.Globals.route = null;
});

it.each([
  [ModuleNames.Messages, 'Decrypting data...'],
  [ModuleNames.Outlook, 'Updating...'],
])('says of the module "%s": %s', (module, text) => {
  App.Globals.route = { module } as RouteRecord;
  const place = document.createElement('div');
  const view = new FakeListView(place);
  expect(place.querySelector('[role=status]')?.textContent).toBe(text);
  view.destroy();
});
