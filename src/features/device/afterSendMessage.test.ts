/*
 * Runs `afterSendMessage` with both service calls replaced, and compares the extensions that it
 * writes. The faked read answers within the call, so the write has happened or has been skipped
 * once `written` looks at the recorded calls.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { fakeDevice } from '#app/testing/fakeDevice';
import { failure } from '#service/transport/answer';
import { ServiceUser } from '#service/user/ServiceUser';
import { afterSendMessage } from './afterSendMessage';

const name = 'sent-count-android';
const refusal = failure('500', 'Refused');

/** What is written after a send with this answer, when the service answers the read with `stored`. */
function written(sent: object, stored: object): unknown[] {
  // The count's name is built from the mode and the device's platform, so both must be set before
  // the send.
  fakeDevice();
  App.mode = 'mobile';
  vi.spyOn(ServiceUser, 'getUserExtensions').mockImplementation((done) => void done?.(stored as never, {}));
  const write = vi.spyOn(ServiceUser, 'setSingleUserExtensions').mockReturnValue(undefined);
  afterSendMessage(sent);
  return write.mock.calls.map(([extension]) => extension);
}

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it.each([
  [[], 1],
  [[''], 1],
  [[1, '7.9'], 8],
  [['-Infinity'], '-Infinity'],
])('counts on from %j to %j', (values, value) => {
  // The iOS count stands last, so a lookup that ignored the name would write 41.
  const extensions = [...values.map((value) => ({ name, value })), { name: 'sent-count-ios', value: 40 }];
  expect(written({}, { extensions })).toEqual([{ name, value }]);
});

it('writes nothing after a failed send or a failed read', () => {
  expect(written(refusal, { extensions: [] })).toEqual([]);
  expect(written({}, refusal)).toEqual([]);
});
