import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { json, stubFetch } from '../testing/stubFetch';
import type { Answer } from '../transport/answer';
import { MessagingAPI } from '../transport/MessagingAPI';
import type { AttachmentRecord } from './AttachmentRecord';
import { attachmentDetails, forgetDetails } from './attachmentDetails';

const { getAttachmentDetails } = attachmentDetails;
const heard: unknown[] = [];
const hear =
  (name: string) =>
  (answer: Answer<AttachmentRecord>): void =>
    void heard.push([name, answer.responseStatus ? answer.responseStatus.errorCode : answer.fileName]);

beforeEach(() => {
  MessagingAPI.vpsUrl = 'https://portal.example';
  vent.on('api:get:attachment:details:complete', hear('bus'), heard);
});
afterEach(() => {
  vi.unstubAllGlobals();
  vent.destroy(heard);
  heard.length = 0;
  forgetDetails();
});

const answered = (count: number) => vi.waitFor(() => expect(heard).toHaveLength(count));

it('serves all who ask with one request, and those who ask soon after', async () => {
  const now = vi.spyOn(Date, 'now').mockReturnValue(0);
  const asked = stubFetch(() => json({ fileName: `${asked.length}.pdf` }));
  getAttachmentDetails('7', hear('first'));
  getAttachmentDetails({ guid: '7', password: '' });
  getAttachmentDetails({ guid: '7' }, hear('second'));
  await answered(3);
  now.mockReturnValue(4999);
  getAttachmentDetails('7', hear('soon'));
  now.mockReturnValue(5000);
  getAttachmentDetails('7', hear('late'));
  await answered(7);
  now.mockRestore();
  expect(heard).toEqual([
    ['first', '1.pdf'],
    ['second', '1.pdf'],
    ['bus', '1.pdf'],
    ['soon', '1.pdf'],
    ['bus', '1.pdf'],
    ['late', '2.pdf'],
    ['bus', '2.pdf'],
  ]);
  expect(asked[0]!.headers.has('x-vp-password')).toBe(false);
});

it('lets the service check every password', async () => {
  const asked = stubFetch(({ headers }) => json({ fileName: headers.get('x-vp-password') ?? 'none' }));
  getAttachmentDetails('7', hear('without'));
  getAttachmentDetails({ guid: '7', password: 'a' }, hear('a'));
  getAttachmentDetails({ guid: '7', password: 'b' }, hear('b'));
  await answered(6);
  getAttachmentDetails({ guid: '7', password: 'c' }, hear('c'));
  await answered(8);
  getAttachmentDetails({ guid: '7', password: 'a' }, hear('a again'));
  expect(asked).toHaveLength(4);
  expect(heard).toEqual(
    expect.arrayContaining([
      ['without', 'none'],
      ['a', btoa('a')],
      ['b', btoa('b')],
      ['c', btoa('c')],
      ['a again', btoa('a')],
    ]),
  );
});

it('asks again after a refusal, and after an answer that never came', async () => {
  App.maintenanceMode = vi.fn();
  const codes = ['907', '50'];
  stubFetch(() =>
    json(codes.length ? { responseStatus: { errorCode: codes.shift(), message: '' } } : { fileName: 'A' }),
  );
  getAttachmentDetails('7', hear('refused'));
  getAttachmentDetails('7', hear('refused too'));
  await answered(3);
  getAttachmentDetails('7', hear('never'));
  await vi.waitFor(() => expect(App.maintenanceMode).toHaveBeenCalled());
  await Promise.resolve();
  getAttachmentDetails('7', hear('opened'));
  await answered(5);
  expect(heard).toEqual([
    ['refused', '907'],
    ['refused too', '907'],
    ['bus', '907'],
    ['opened', 'A'],
    ['bus', 'A'],
  ]);
  delete App.maintenanceMode;
});
