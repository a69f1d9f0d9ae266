import { afterEach, expect, it } from 'vitest';
import { vent } from '#base/bus';
import { failure } from '../transport/answer';
import { userSettingsHelper } from './userSettingsHelper';

const context = {};
afterEach(() => vent.destroy(context));

it.each([
  [{ extensions: [{ name: 'tip', value: 'true' }] }, true],
  [{ extensions: [{ name: 'tip', value: true }] }, true],
  [{ extensions: [{ name: 'tip', value: 1 }] }, false],
  [{ extensions: [{ name: 'other', value: true }] }, false],
  [failure(0, 'timeout'), false],
])('reads %j as %s', async (answer, isSet) => {
  vent.on('api:get:user:extensions', (callback) => callback?.(answer, {}), context);
  expect(await userSettingsHelper.getSetting('tip')).toBe(isSet);
});

it('resolves even if saving fails', async () => {
  const sent: unknown[] = [];
  vent.on(
    'api:set:single:user:extensions',
    (mark, callback) => {
      sent.push(mark);
      callback?.(failure(0, 'timeout'), {});
    },
    context,
  );
  await userSettingsHelper.saveSetting('tip');
  expect(sent).toEqual([{ name: 'tip', value: true }]);
});
