import { expect, it, vi } from 'vitest';
import { failure } from '../transport/answer';
import { userExtensions } from './userExtensions';
import { userSettingsHelper } from './userSettingsHelper';

it.each([
  [{ extensions: [{ name: 'tip', value: 'true' }] }, true],
  [{ extensions: [{ name: 'tip', value: true }] }, true],
  [{ extensions: [{ name: 'tip', value: 1 }] }, false],
  [{ extensions: [{ name: 'other', value: true }] }, false],
  [failure(0, 'timeout'), false],
])('reads %j as %s', async (answer, isSet) => {
  vi.spyOn(userExtensions, 'getUserExtensions').mockImplementation((callback) => void callback?.(answer, {}));
  expect(await userSettingsHelper.getSetting('tip')).toBe(isSet);
});

it('resolves even if saving fails', async () => {
  const save = vi
    .spyOn(userExtensions, 'setSingleUserExtensions')
    .mockImplementation((_, callback) => void callback?.(failure(0, 'timeout'), {}));
  await userSettingsHelper.saveSetting('tip');
  expect(save).toHaveBeenCalledExactlyOnceWith({ name: 'tip', value: true }, expect.any(Function));
});
