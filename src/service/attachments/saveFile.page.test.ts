import { expect, it } from 'vitest';
import { saveFile } from './saveFile';

it('downloads the blob under the given name and removes the temporary link', async () => {
  let link: HTMLAnchorElement | undefined;
  document.addEventListener(
    'click',
    (event) => {
      event.preventDefault();
      link = event.target as HTMLAnchorElement;
    },
    { once: true },
  );
  saveFile(new Blob(['Tick']), 'Clock.txt');
  expect(link?.download).toBe('Clock.txt');
  expect(await (await fetch(link!.href)).text()).toBe('Tick');
  expect(link!.isConnected).toBe(false);
});
