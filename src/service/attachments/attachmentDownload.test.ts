import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { json, stubFetch } from '../testing/stubFetch';
import { ask } from '../transport/ask';
import { type FileContent, MessagingAPI } from '../transport/MessagingAPI';
import { attachmentDownload } from './attachmentDownload';
import { ServiceAttachment } from './ServiceAttachment';

const guid = '0A1B2C3D-0000-4000-8000-00000000000F';

beforeEach(() => {
  Object.assign(MessagingAPI, { ssoUrl: 'https://directory.example', vpsUrl: 'https://portal.example' });
  MessagingAPI.apiVersion = '/v1';
  App.sessionToken = undefined;
  App.setPref({ token: false });
});
afterEach(() => {
  vi.unstubAllGlobals();
});

it.each<[string, () => unknown, string]>([
  [
    'shows a file',
    () => attachmentDownload.downloadAttachment(guid, 'a.pdf', false),
    `${guid}?attachmentGuid=${guid}&preview=true`,
  ],
  [
    'encodes the file name in the query',
    () =>
      attachmentDownload.downloadAttachment({ attachmentGuid: '7', name: 'a&downloadType=original.pdf' }, 'a', false),
    '7?downloadType=preview&downloadFileType=pdf&attachmentGuid=7&name=a%26downloadType%3Doriginal.pdf',
  ],
  [
    'fetches with a token',
    () => attachmentDownload.downloadAttachmentWithToken({ token: 'a/b' }),
    'download/a%2Fb?downloadToken=a%2Fb&downloadType=normal&downloadFileType=pdf',
  ],
  [
    'requests the progress of one file as a list',
    () => attachmentDownload.getAttachmentsUploadProgress(guid),
    `progress?attachmentGuids=%5B${guid}%5D`,
  ],
])('%s', (_, ask, address) => {
  const requests = stubFetch();
  ask();
  expect(requests[0]!.url).toBe(`https://portal.example/api/v1/attachments/${address}`);
});

it('passes an error response on unchanged', async () => {
  const refusal = { responseStatus: { errorCode: '907', message: 'Deleted' } };
  stubFetch(() => json(refusal, 404));
  expect(await new Promise((done) => attachmentDownload.downloadAttachment(guid, 'a.pdf', true, done))).toEqual(
    refusal,
  );
});

it.each([
  ['ck', { blob: { size: 4 } }],
  ['', { responseStatus: { errorCode: 500 } }],
])('assembles a file only if every chunk loads (last chunk: "%s")', async (last, expected) => {
  const chunkProgresses = [{ chunkNumber: 2 }, { chunkNumber: 1 }];
  stubFetch(({ url }) => {
    if (url.includes('/progress')) return json({ attachmentProgresses: [{ chunkProgresses }] });
    return new Response(url.includes('/chunk/1?') ? 'Ti' : last, { status: last ? 200 : 500 });
  });
  const answer = await ask<FileContent>((done) => attachmentDownload.downloadChunks(guid, 'a.txt', false, done));
  expect(answer).toMatchObject(expected);
  if (!answer.responseStatus) expect(await answer.blob.text()).toBe('Tick');
});

it('neither calls back nor publishes completion for an aborted download', async () => {
  stubFetch(() => new Promise(() => {}));
  const published = vi.fn();
  vent.once('api:download:attachment:with:token:xhr', (request) => request.abort());
  vent.on('api:download:attachment:with:token:complete', published, published);
  attachmentDownload.downloadAttachmentWithToken({ token: 'T' }, published);
  await new Promise((done) => setTimeout(done));
  expect(published).not.toHaveBeenCalled();
  vent.destroy(published);
});

it('adds the session token to the zip URL, preferring the one that another tab may have renewed', () => {
  const sessionOf = () => new URL(attachmentDownload.getAttachmentsZipUrl('7')).searchParams.get('X-vp-session-token');
  expect(sessionOf()).toBeNull();
  App.sessionToken = 'this';
  expect(sessionOf()).toBe('this');
  App.setPref({ token: 'stored' });
  expect(sessionOf()).toBe('stored');
  expect(attachmentDownload.getAttachmentUrl('8')).toMatch(/\/attachments\/8\?.*&X-vp-session-token=stored$/);
  ServiceAttachment.bind();
  const answer = vi.fn();
  vent.pub('api:get:attachment:url', '8', answer);
  ServiceAttachment.unbind();
  expect(answer).toHaveBeenCalledExactlyOnceWith(attachmentDownload.getAttachmentUrl('8'));
  expect(attachmentDownload.mapAttachmentUrl('8')).toMatch(/\/attachments\/8$/);
});
