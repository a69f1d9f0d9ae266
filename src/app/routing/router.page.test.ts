import { expect, it } from 'vitest';
import { router } from './router';

/** What the router hands over until the browser has told of an address change. */
async function heard(change: () => void): Promise<string[]> {
  const calls: string[] = [];
  router.handleInitRoute = (...address) => void calls.push(address.filter(Boolean).join());
  router.handleEmpty = () => void calls.push('empty');
  change();
  await new Promise((done) => setTimeout(done, 50));
  return calls;
}

it('hands over what the user does to the address, and never what the program writes', async () => {
  expect(await heard(() => router.start())).toEqual(['empty']);
  expect(await heard(() => router.start())).toEqual([]);
  expect(await heard(() => router.navigate('m/am/'))).toEqual([]);
  expect(await heard(() => router.navigate('m/am/v/x/'))).toEqual([]);
  expect(location.hash).toBe('#m/am/v/x/');
  expect(await heard(() => history.back())).toEqual(['m,am']);
  expect(
    await heard(() => {
      location.hash = '#f/a/';
    }),
  ).toEqual(['f,a']);
  router.navigate('');
});
