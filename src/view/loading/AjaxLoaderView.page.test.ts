import { expect, it } from 'vitest';
import { App } from '#app/App';
import { AjaxLoaderView } from './AjaxLoaderView';

it.each([
  ['m', 'Decrypting data...'],
  ['o', 'Updating...'],
  ['g', 'Updating...'],
])('in the module "%s", shows "%s"', (module, text) => {
  App.Globals.route = { module };
  const root = document.createElement('div');
  const loader = new AjaxLoaderView(root);
  loader.show();
  expect(root.textContent.trim()).toBe(text);
  loader.destroy();
  App.Globals.route = null;
});
