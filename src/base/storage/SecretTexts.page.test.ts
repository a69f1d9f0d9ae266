/*
 * Checks what `SecretTexts` does near the limit of real storage, by reading back through a second
 * instance that shares only the stored items.
 */
import { expect, it, vi } from 'vitest';
import { Items } from './Items';
import { SecretTexts } from './SecretTexts';

it('stores a long text, and takes neither time nor room for one that no storage can hold', async () => {
  localStorage.clear();
  const freeSpace = vi.fn();
  const items = new Items(localStorage, freeSpace);
  const texts = new SecretTexts(items);
  const long = `Zürich ${'iVBORw0K'.repeat(450_000)}`;
  // `seal` only encrypts; calling its result stores the text. With 3,600,007 characters it is
  // below the limit of 3,932,160.
  (await texts.seal('letter', long))();
  const reopened = new SecretTexts(items);
  await reopened.load();
  expect(reopened.get('letter') === long).toBe(true);

  const tooLong = 'iVBORw0K'.repeat(500_000);
  // 4,000,000 characters are dropped before encryption, so nothing is written and `freeSpace` has
  // no cause to run.
  expect((await texts.seal('letter', tooLong))()).toBe(false);
  texts.set('other', tooLong);
  await texts.saved();
  expect(texts.get('other') === tooLong).toBe(true);
  expect(freeSpace).not.toHaveBeenCalled();
});

it('stores a shorter text if other texts leave no room for the first', async () => {
  localStorage.clear();
  const items = new Items(localStorage, () => {});
  const texts = new SecretTexts(items);
  const long = 'iVBORw0K'.repeat(300_000);
  // Base64 turns 2,400,000 characters into about 3.2 million, so only one such text fits. The
  // third argument is the fallback.
  for (const name of ['one', 'other']) texts.set(name, long, name);
  await texts.saved();
  (await texts.seal('last', long, 'last'))();
  const reopened = new SecretTexts(items);
  await reopened.load();
  expect(['one', 'other', 'last'].map((name) => reopened.get(name)?.slice(0, 8))).toEqual([
    'iVBORw0K',
    'other',
    'last',
  ]);
});
