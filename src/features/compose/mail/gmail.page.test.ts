import { expect, it, onTestFinished } from 'vitest';
import { vent } from '#base/bus';
import type { GmailFile, GmailMessageRecord, GmailPart } from '#model/mail/google';
import { gmail } from './gmail';
import type { BasicMailContent } from './Mailbox';

const part = (mimeType: string, fields: Partial<GmailPart> = {}): GmailPart => ({
  mimeType,
  filename: '',
  headers: [],
  body: { size: 1 },
  parts: [],
  partHash: {},
  ...fields,
});
const picture = (id: string) =>
  part('image/png', { headers: [{ name: 'Content-Id', value: `<${id}>` }], body: { size: 1, attachmentId: id } });

/** Reads a mail whose attachments all hold the letter "x". */
async function read(parts: GmailPart[], labelHash: GmailMessageRecord['labelHash'] = {}): Promise<BasicMailContent> {
  const owner = {};
  onTestFinished(() => void vent.destroy(owner));
  const payload = { ...part('multipart/mixed', { parts }), headerHash: {} };
  const mail = { id: 'a', threadId: 'a', internalDate: '0', payload, labelHash, attachmentCount: 0 };
  vent.on('google:get:message', (_, done) => done?.(mail), owner);
  vent.on(
    'google:get:message:attachment:list',
    (references, done) => {
      const data = references.map(({ attachmentGuid }) => ({ size: 1, data: 'eA==', eventAttachment: attachmentGuid }));
      done?.({ status: 200, data });
    },
    owner,
  );
  return (await gmail.read('a')) as BasicMailContent;
}

/** Reads a draft and saves it with another text. Resolves with the files that are written into it. */
async function saveDraft(parts: GmailPart[], body: string): Promise<GmailFile[] | undefined> {
  const owner = {};
  onTestFinished(() => void vent.destroy(owner));
  let written: GmailFile[] | undefined;
  vent.on(
    'google:format:message',
    (_headers, _html, done, files) => {
      written = files;
      done('raw');
    },
    owner,
  );
  vent.on('google:create:draft', (_, done) => done?.({ id: 'b', message: { id: 'c', threadId: 't' } }), owner);

  const content = await read(parts, { DRAFT: true });
  const answer = await gmail.save({ ...content, body, quote: undefined }, { action: 'draft', mail: content });
  expect(answer.error).toBeUndefined();
  return written;
}

it('writes the files of a draft again at any depth, except a picture deleted from the text', async () => {
  const html = part('text/html', { content: '<img src="cid:kept"><img src="cid:deleted">' });
  const note = part('text/plain', { filename: 'Note.txt', body: { size: 2, data: '_-8=' } });
  const attachedMail = part('message/rfc822', {
    filename: 'Offer.eml',
    body: { size: 1, attachmentId: 'offer' },
    parts: [picture('inside')],
  });
  const related = part('multipart/related', { parts: [html, picture('kept'), picture('deleted')] });
  expect(await saveDraft([related, note, attachedMail], '<p><img src="cid:kept"></p>')).toEqual([
    { name: '', mime: 'image/png', data: 'eA==', contentId: 'kept' },
    { name: 'Note.txt', mime: 'text/plain', data: '/+8=', contentId: undefined },
    { name: 'Offer.eml', mime: 'message/rfc822', data: 'eA==', contentId: undefined },
  ]);
});

it('copies the files of an answered mail from any depth', async () => {
  const offer = part('application/pdf', { filename: 'Offer.pdf', body: { size: 1, attachmentId: 'offer' } });
  const mail = await read([part('multipart/mixed', { parts: [part('text/html', { content: 'Hi' }), offer] })]);
  expect(await mail.fetchFiles?.()).toMatchObject({ files: [{ name: 'Offer.pdf', data: 'eA==' }], isComplete: true });
});
