import { unzipSync } from 'fflate';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { forgetDetails } from '#service/attachments/attachmentDetails';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { ServiceHash } from '#service/attachments/ServiceHash';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { stubXhr } from '#service/testing/stubXhr';
import { encodePassword } from '#service/transport/encodePassword';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { useService } from '../testing/testClient';

const { call, send, signIn } = useService();

/** Resolves with the response that an operation passes to its callback. */
// biome-ignore lint/suspicious/noExplicitAny: tests access arbitrary response fields
const answerOf = (start: (callback: (answer: any) => void) => unknown): Promise<any> => new Promise(start);

/** Delivers a message with files and returns the files' guids. */
const arrive = async (message: object): Promise<string[]> => {
  const people = { from: 'professional@acme.example', to: ['guest@acme.example'] };
  return (await call('POST', '/control/messages', { ...people, ...message })).attachmentGuids;
};

beforeEach(async () => {
  const { origin } = new URL((await send('GET', '/control/requests')).url);
  Object.assign(MessagingAPI, { ssoUrl: origin, vpsUrl: `${origin}/svc/acme`, apiVersion: '/v1' });
  MessagingAPI.setSessionToken(await signIn('guest@acme.example'));
  // resolve relative URLs against the service, as a browser would
  const { fetch } = globalThis;
  vi.stubGlobal('fetch', (address: string, options: RequestInit) => fetch(new URL(address, origin), options));
  stubXhr();
});
afterEach(() => {
  vi.unstubAllGlobals();
  MessagingAPI.setSessionToken('');
});

it('opens a protected file only with its password, regardless of earlier requests', async () => {
  const password = 'grüne Tür €';
  const files = [{ name: 'Offer.txt', text: 'One clock' }];
  const [guid = ''] = await arrive({ fyeoType: 'UniquePassword', password, files });
  const details = (typed: string) =>
    answerOf((done) => ServiceAttachment.getAttachmentDetails({ guid, password: typed }, done));
  const [right, wrong] = await Promise.all([details(password), details('wrong')]);
  expect(right.fileName).toBe('Offer.txt');
  expect(wrong.responseStatus.errorCode).toBe('38');
  expect((await details('wrong')).responseStatus.errorCode).toBe('38');

  const { downloadToken } = await answerOf((done) =>
    ServiceAttachment.createAttachmentDownloadToken({ attachmentGuid: guid, password }, done),
  );
  const address = ServiceAttachment.getAttachmentUrlByToken(downloadToken, 'normal');
  expect(await (await fetch(address)).text()).toBe('One clock');
  const { blob, data } = await answerOf((done) =>
    ServiceAttachment.downloadAttachmentWithToken({ token: downloadToken }, done),
  );
  expect([await blob.text(), data.byteLength]).toEqual(['One clock', 9]);
});

it('changes and deletes a file of a draft', async () => {
  const { messageGuid } = await answerOf((done) => ServiceMessage.preCreateMessage({ actionCode: 'new' }, done));
  const { attachmentPlaceholders } = await answerOf((done) =>
    ServiceMessage.preCreateAttachments(messageGuid, [{ fileName: 'Offer.txt', totalBytesLength: 9 }], done),
  );
  const guid = attachmentPlaceholders[0].attachmentGuid;
  const details = () => {
    forgetDetails();
    return answerOf((done) => ServiceAttachment.getAttachmentDetails(guid, done));
  };
  const extensions = [{ name: 'ledger', value: '7' }];
  await answerOf((done) => ServiceAttachment.setAttachmentExtensions({ guid, extensions }, done));
  await answerOf((done) => ServiceAttachment.updateAttachment(guid, 'eSignature', done));
  await answerOf((done) => ServiceAttachment.updateAttachmentQRCodeLocation({ guid, x: 0, y: 40 }, done));
  expect(await details()).toMatchObject({ type: 'ESignature', qrCodeXPosition: 0, qrCodeYPosition: 40, extensions });
  await answerOf((done) => ServiceAttachment.removeAttachmentQRCodeLocation({ guid }, done));
  expect(await details()).not.toHaveProperty('qrCodeXPosition');
  await answerOf((done) => ServiceAttachment.deleteAttachment(guid, done));
  expect((await details()).responseStatus.errorCode).toBe('907');
});

it('fetches several files as one zip, documents with their signatures', async () => {
  const files = ['Lease.pdf', { name: 'Lease.docx', type: 'ESignature', text: 'One clock' }];
  const attachmentGuids = await arrive({ files, acts: { 'guest@acme.example': ['sign'] } });
  const { zipFileGuid } = await answerOf((done) =>
    ServiceAttachment.createAttachmentsDownloadZip({ attachmentGuids }, done),
  );
  const { percentComplete } = await answerOf((done) =>
    ServiceAttachment.getAttachmentsDownloadZipStatus({ zipFileGuid }, done),
  );
  expect(percentComplete).toBe(100);
  const zip = await fetch(ServiceAttachment.getAttachmentsZipUrl(zipFileGuid));
  expect(zip.headers.get('Content-Type')).toBe('application/zip');
  const entries = unzipSync(new Uint8Array(await zip.arrayBuffer()));
  expect(Object.keys(entries)).toEqual(['Lease.pdf', 'Lease.docx.pdf']);
  const signed = await answerOf((done) => ServiceAttachment.downloadAttachment(attachmentGuids[1]!, '', false, done));
  expect(Buffer.from(entries['Lease.docx.pdf']!).equals(Buffer.from(signed.data))).toBe(true);
});

it('signs with the password, and is rejected without it', async () => {
  const files = [{ name: 'Contract.docx', type: 'ESignature' }];
  const [guid = ''] = await arrive({ fyeoType: 'AccountPassword', files });
  const sign = () => answerOf((done) => ServiceAttachment.signAttachment(guid, 'Gustav Gastmann', done));
  expect((await sign()).responseStatus.errorCode).toBe('907');
  App.password = encodePassword('Quorvel-1');
  expect(await sign()).toEqual({});
  const { signatures } = await answerOf((done) => ServiceAttachment.getSignatures(guid, done));
  expect(signatures[0].signedDate).toBeTruthy();
});

it('finds a file by its digest', async () => {
  const text = 'Tick, tock. '.repeat(100_000);
  const [guid] = await arrive({ files: [{ name: 'Clocks.txt', text }] });
  const file = new Blob([text]);
  const { hashToken, chunks } = await answerOf((done) =>
    ServiceHash.preCreateHashCalculation({ totalBytesLength: file.size }, done),
  );
  const posted = await Promise.all(
    chunks.map(({ chunkNumber, byteStartIndex, byteEndIndex, uploadUri: url }: (typeof chunks)[0]) => {
      const blob = file.slice(byteStartIndex, byteEndIndex);
      return answerOf((done) => ServiceHash.uploadHashCalculationChunk({ hashToken, chunkNumber, blob, url }, done));
    }),
  );
  expect(posted).toEqual([{}, {}]);
  const { results } = await answerOf((done) => ServiceHash.getHashCalculation({ hashToken }, done));
  const found = await answerOf((done) => ServiceAttachment.searchAttachmentsHash(results[0], done));
  expect(found.results.map((one: { guid: string }) => one.guid)).toEqual([guid]);
});
