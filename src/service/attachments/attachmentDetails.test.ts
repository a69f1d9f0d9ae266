import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { json, stubFetch } from '../testing/stubFetch';
import type { Answer } from '../transport/answer';
import { MessagingAPI } from '../transport/MessagingAPI';
import type { AttachmentRecord } from './AttachmentRecord';
import { attachmentDetails, forgetDetails } from './attachmentDetails';

const { getAttachmentDetails } = attachmentDetails;
const calls: unknown[] = [];
const recordCall =
  (name: string) =>
  (answer: Answer<AttachmentRecord>): void =>
    void calls.push([name, answer.responseStatus ? answer.responseStatus.errorCode : answer.fileName]);

beforeEach(() => {
  MessagingAPI.vpsUrl = 'https://portal.example';
  vent.on('api:get:attachment:details:complete', recordCall('bus'), calls);
});
afterEach(() => {
  vi.unstubAllGlobals();
  vent.destroy(calls);
  calls.length = 0;
  forgetDetails();
});

const waitForCalls = (count: number) => vi.waitFor(() => expect(calls).toHaveLength(count));

it('shares one request among concurrent callers, and caches the result for five seconds', async () => {
  const now = vi.spyOn(Date, 'now').mockReturnValue(0);
  const requests = stubFetch(() => json({ fileName: `${requests.length}.pdf` }));
  getAttachmentDetails('7', recordCall('first'));
  getAttachmentDetails({ guid: '7', password: '' });
  getAttachmentDetails({ guid: '7' }, recordCall('second'));
  await waitForCalls(3);
  now.mockReturnValue(4999);
  getAttachmentDetails('7', recordCall('soon'));
  now.mockReturnValue(5000);
  getAttachmentDetails('7', recordCall('late'));
  await waitForCalls(7);
  now.mockRestore();
  expect(calls).toEqual([
    ['first', '1.pdf'],
    ['second', '1.pdf'],
    ['bus', '1.pdf'],
    ['soon', '1.pdf'],
    ['bus', '1.pdf'],
    ['late', '2.pdf'],
    ['bus', '2.pdf'],
  ]);
  expect(requests[0]!.headers.has('x-vp-password')).toBe(false);
});

it('sends a separate request for each distinct password', async () => {
  const requests = stubFetch(({ headers }) => json({ fileName: headers.get('x-vp-password') ?? 'none' }));
  getAttachmentDetails('7', recordCall('without'));
  getAttachmentDetails({ guid: '7', password: 'a' }, recordCall('a'));
  getAttachmentDetails({ guid: '7', password: 'b' }, recordCall('b'));
  await waitForCalls(6);
  getAttachmentDetails({ guid: '7', password: 'c' }, recordCall('c'));
  await waitForCalls(8);
  getAttachmentDetails({ guid: '7', password: 'a' }, recordCall('a again'));
  expect(requests).toHaveLength(4);
  expect(calls).toEqual(
    expect.arrayContaining([
      ['without', 'none'],
      ['a', btoa('a')],
      ['b', btoa('b')],
      ['c', btoa('c')],
      ['a again', btoa('a')],
    ]),
  );
});

it('requests again after an error, and after a response dropped by maintenance mode', async () => {
  App.maintenanceMode = vi.fn();
  const codes = ['907', '50'];
  stubFetch(() =>
    json(codes.length ? { responseStatus: { errorCode: codes.shift(), message: '' } } : { fileName: 'A' }),
  );
  getAttachmentDetails('7', recordCall('refused'));
  getAttachmentDetails('7', recordCall('refused too'));
  await waitForCalls(3);
  getAttachmentDetails('7', recordCall('never'));
  await vi.waitFor(() => expect(App.maintenanceMode).toHaveBeenCalled());
  await Promise.resolve();
  getAttachmentDetails('7', recordCall('opened'));
  await waitForCalls(5);
  expect(calls).toEqual([
    ['refused', '907'],
    ['refused too', '907'],
    ['bus', '907'],
    ['opened', 'A'],
    ['bus', 'A'],
  ]);
  delete App.maintenanceMode;
});
