import { expect, it, vi } from 'vitest';
import { Items } from './Items';
import { SecretTexts } from './SecretTexts';

it('stores a long text, and takes neither time nor room for one that no storage can hold', async () => {
  localStorage.clear();
  const freeSpace = vi.fn();
  const items = new Items(localStorage, freeSpace);
  const texts = new SecretTexts(items);
  const long = `Zürich ${'iVBORw0K'.repeat(450_000)}`;
  (await texts.seal('letter', long))();
  const reopened = new SecretTexts(items);
  await reopened.load();
  expect(reopened.get('letter') === long).toBe(true);

  const tooLong = 'iVBORw0K'.repeat(500_000);
  await expect(texts.seal('letter', tooLong)).rejects.toThrow(RangeError);
  texts.set('other', tooLong);
  await texts.saved();
  expect(texts.get('other') === tooLong).toBe(true);
  expect(freeSpace).not.toHaveBeenCalled();
});
