import { afterAll, beforeAll, expect, it } from 'vitest';
import { App } from '#app/App';
import { PlatformInfo } from '#app/platform/PlatformInfo';
import { ModuleNames } from '#app/routing/route';
import { itemFor, listFor } from '#view/modules';
import { startFeatures } from './features';

let stop: () => void;

beforeAll(() => {
  App.platformInfo = new PlatformInfo();
  stop = startFeatures();
});

afterAll(() => {
  stop();
  App.platformInfo.destroy();
});

it('registers a list for every module but Google Drive', () => {
  const withoutList = Object.values(ModuleNames).filter((module) => !listFor({ module }));
  expect(withoutList).toEqual([ModuleNames.GoogleDrive]);
});

const writing = ['c', 'r', 'ra', 'f'];

it.each<[keyof typeof ModuleNames, string[]]>([
  ['Messages', ['v', 'n', ...writing]],
  ['Outlook', ['v', 'vd', 'n', ...writing]],
  ['Google', ['v', 'vd', 'n', ...writing]],
  ['OutlookCalendar', ['v', 'vd']],
  ['GoogleCalendar', ['v', 'vd']],
  ['Files', ['v', 'n']],
  ['ESignatures', ['v', 'c', 'n', 'au']],
  ['Campaigns', ['v', 'c']],
  ['Settings', ['v']],
  ['Apps', ['v']],
])('registers the item screens of %s', (name, kinds) => {
  expect(kinds.filter((kind) => !itemFor(ModuleNames[name], kind))).toEqual([]);
});
