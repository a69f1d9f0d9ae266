import PostalMime from 'postal-mime';
import { describe, expect, test } from 'vitest';
import type { GmailWirePart } from '#model/mail/google';
import { readBatch } from './batch';
import { formatMessage } from './formatMessage';
import { labelFolders, organizeLabels } from './labelTables';
import { decode, decodePart, prepareMessage } from './messageRecord';

const encoded = (text: string) =>
  btoa(String.fromCharCode(...new TextEncoder().encode(text)))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replaceAll('=', '');

describe('formatMessage', () => {
  test('leaves plain ASCII as it is, and omits empty fields', () => {
    const raw = formatMessage({ Subject: 'Hi', To: 'Ann', Cc: '', Bcc: [] }, 'x???>>>');
    expect(raw).toMatch(/^[\w-]+=*$/);
    expect(decode(raw)).toBe('Subject: Hi\r\nTo: Ann\r\nContent-Type: text/html; charset="UTF-8"\r\n\r\nx???>>>\r\n');
  });

  test('keeps every value inside its own header', async () => {
    const to = [
      { name: 'Probe, "Petra"', address: 'petra@acme.example' },
      { name: 'Müller, Jörg', address: 'joerg@acme.example' },
    ];
    const subject = `Grüße ${'🙂'.repeat(30)}`;
    const headers = { Subject: `${subject}\r\nBcc: spy@evil.example`, To: to, Cc: 'Zoë <zoe@acme.example>' };
    const text = decode(formatMessage(headers, ''));
    expect(text).toMatch(/^[ -~\r\n]+$/);
    const mail = await PostalMime.parse(text);
    expect(mail).toMatchObject({ subject: `${subject} Bcc: spy@evil.example`, to, cc: [{ name: 'Zoë' }] });
    expect(mail.bcc).toBeUndefined();
  });
});

test('a prepared mail has decoded texts, headers in any letter case, and counts only direct attachments', () => {
  const text: GmailWirePart = {
    mimeType: 'text/plain',
    headers: [{ name: 'content-type', value: 'text/plain; charset=unheard-of' }],
    body: { size: 1, data: encoded('é — it’s') },
  };
  const related = { mimeType: 'multipart/related', parts: [text, { mimeType: 'image/png', filename: 'a.png' }] };
  const headers = ['CC', 'cc'].map((name) => ({ name, value: `by ${name}` }));
  const payload = { mimeType: 'multipart/mixed', headers, parts: [related] };
  const mail = prepareMessage({ id: '1', threadId: '1', internalDate: '0', payload });
  expect(mail.payload.partHash['multipart/related']?.partHash['text/plain']?.content).toBe('é — it’s');
  expect([mail.payload.headerHash.Cc, mail.payload.headerHash.constructor]).toEqual(['by cc', undefined]);
  expect([mail.attachmentCount, mail.hasAttachments]).toEqual([0, undefined]);
});

test.each([
  ['UTF-8, whatever the header names', encoded('Grüße')],
  ['the charset of the header, if it is not UTF-8', btoa('Gr\xfc\xdfe')],
])('a text is read as %s', (_, data) => {
  expect(decode(data, 'iso-8859-1')).toBe('Grüße');
});

test.each([
  [
    '',
    'See the \n \n> plan of the \n> roof\n\nBruno \n-- \nBirnbaum',
    'See the \n> plan of the roof\n\nBruno \n-- \nBirnbaum',
  ],
  ['; delsp=yes', 'https://x.example/a \r\nb  \r\nc\r\n  d', 'https://x.example/ab c\n d'],
])('a text that was wrapped with "format=flowed%s" has its lines as they were written', (delsp, wrapped, text) => {
  const headers = [{ name: 'Content-Type', value: `text/plain; charset=utf-8; format=flowed${delsp}` }];
  expect(decodePart({ headers }, encoded(wrapped))).toBe(text);
});

test.each([
  ['application/pdf', 'attachment', 'File.pdf'],
  ['image/png', 'inline', ''],
  ['text/plain', 'attachment', ''],
])('a part of type %s that is marked as "%s" and has no name is called "%s"', (mimeType, disposition, name) => {
  const headers = [{ name: 'Content-Disposition', value: disposition }];
  const payload = { mimeType, headers, filename: '' };
  expect(prepareMessage({ id: '1', threadId: '1', internalDate: '0', payload }).payload.filename).toBe(name);
});

test('labels are named, nested and hidden as Gmail says', () => {
  const { labelHash, labelVisibility } = organizeLabels([
    { id: 'L3', name: 'Home/X', type: 'user', messagesUnread: 3 },
    { id: 'L1', name: 'Work/X', type: 'user', messagesUnread: 1 },
    { id: 'L2', name: 'Work', type: 'user' },
    { id: 'L4', name: 'Hidden', type: 'user', labelListVisibility: 'labelHide' },
    { id: 'CATEGORY_SOCIAL', name: 'CATEGORY_SOCIAL', type: 'system' },
    { id: 'L5', name: 'Work/Social', type: 'user', messagesUnread: 7 },
  ]);
  expect(labelVisibility.labelList.map(({ name }) => name)).toEqual(['Social', 'X', 'Work', 'X', 'Social']);
  expect(labelHash).toMatchObject({ L1: { lv: 1, parentFolderId: 'L2' }, L2: { hasSubfolder: true }, L4: {} });
  expect(labelFolders(labelVisibility.labelList)).toMatchObject({
    byId: { L1: 'X', L3: 'X' },
    byName: { X: 'L3', Social: 'CATEGORY_SOCIAL' },
    byNameCount: { X: 3, Social: 0 },
  });
});

describe('readBatch', () => {
  function batchOf(...parts: Array<[status: number, body: string]>) {
    const texts = parts.map(
      ([status, body]) =>
        `--b\r\nContent-Type: application/http\r\n\r\nHTTP/1.1 ${status} X\r\nA: b\r\n\r\n${body}\r\n`,
    );
    const headers = { 'Content-Type': 'multipart/mixed; boundary=b' };
    return readBatch(new Response(`${texts.join('')}--b--`, { headers }));
  }

  test('keeps failed parts in their places', async () => {
    expect(await batchOf([503, '<html>'], [200, '{\n "id": "a"\n}'], [401, '{}'])).toMatchObject({
      data: [{ error: { code: 503 } }, { id: 'a' }, { error: { code: 401 } }],
    });
  });

  test('reports a rejected token if every part does', async () => {
    expect((await batchOf([401, '{"error":{"code":401}}'], [401, ''])).error?.code).toBe(401);
  });
});

test('a part with damaged Base64 has no text, and leaves the other parts readable', () => {
  const part = (mimeType: string, data: string) => ({ mimeType, body: { size: 1, data } });
  const parts = [part('text/plain', encoded('Tick')), part('text/html', '%%%=A')];
  const { payload } = prepareMessage({
    id: '1',
    threadId: '1',
    internalDate: '0',
    payload: { mimeType: 'multipart/alternative', parts },
  });
  expect(payload.parts.map(({ content }) => content)).toEqual(['Tick', '']);
});
