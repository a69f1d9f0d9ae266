import { expect, it } from 'vitest';
import { router } from './router';

/** Runs `change` and returns the router's handler calls. */
async function handlerCalls(change: () => void): Promise<string[]> {
  const calls: string[] = [];
  router.handleInitRoute = (...address) => void calls.push(address.filter(Boolean).join());
  router.handleEmpty = () => void calls.push('empty');
  change();
  await new Promise((done) => setTimeout(done, 50));
  return calls;
}

it("handles the user's URL changes but not its own", async () => {
  expect(await handlerCalls(() => router.start())).toEqual(['empty']);
  expect(await handlerCalls(() => router.start())).toEqual([]);
  expect(await handlerCalls(() => router.navigate('m/am/'))).toEqual([]);
  expect(await handlerCalls(() => router.navigate('m/am/v/x/'))).toEqual([]);
  expect(location.hash).toBe('#m/am/v/x/');
  expect(await handlerCalls(() => history.back())).toEqual(['m,am']);
  expect(
    await handlerCalls(() => {
      location.hash = '#f/a/';
    }),
  ).toEqual(['f,a']);
  expect(await handlerCalls(() => location.assign('#a/b/c/d/e/f/g'))).toEqual([]);
  expect(await handlerCalls(() => location.assign('#'))).toEqual(['empty']);
  router.navigate('');
});
