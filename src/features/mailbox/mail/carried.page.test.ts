import { beforeEach, expect, it, vi } from 'vitest';
import type { GmailMessageRecord } from '#model/mail/google';
import { readMetaMarkers } from './carried';
import { gmail } from './gmail';
import { outlook } from './outlook';

beforeEach(() => {
  vi.stubGlobal('SERVICE_DOMAINS', ['quorvel.example']);
  return () => vi.unstubAllGlobals();
});

const guid = '0123456789abcdef0123456789abcdef';
const parent = '<notice@acme.example>';

function inGmail(content: string, headerHash: Record<string, string>) {
  const text = { mimeType: 'text/plain', filename: '', headers: [], content, parts: [], body: { size: 1 } };
  const payload = { ...text, mimeType: 'multipart/mixed', headerHash, parts: [text], partHash: { 'text/plain': text } };
  return gmail.toMail({ id: '1', payload, labelHash: {}, internalDate: '0' } as unknown as GmailMessageRecord);
}

const inOutlook = (content: string, properties?: object[]) =>
  outlook.toMail({ id: '1', body: { contentType: 'html', content }, singleValueExtendedProperties: properties });

it.each([
  ['a notice', {}, undefined, guid],
  ['an answer', { 'In-Reply-To': parent }, [{ id: 'String 0x1042', value: parent }], undefined],
  ['a forward', { References: parent }, [{ id: 'String 0x1039', value: parent }], undefined],
])('looks for the link of %s, however its text is written', (_, headers, properties, found) => {
  const text = `I will not open this.\n\nFrom: Petra\nOpen it: https://quorvel.example/acme?mg=${guid}`;
  expect([inGmail(text, headers), inOutlook(text, properties)].map((mail) => mail?.carried.link?.guid)).toEqual([
    found,
    found,
  ]);
});

const meta = `<meta name="X-Secure-Message-Id" content="${guid}">`;

it.each([
  ['of a notice', `<p>Open it</p>${meta}`, false, false],
  ['inside other markup', `<div>${meta}</div>`, false, true],
  ['below an answer', `<p>Thank you</p><hr><html><head>${meta}</head></html>`, true, true],
  ['of an answer that is a notice', `<html><head>${meta}</head><body>Open it</body></html>`, true, false],
])('tells whether the markers %s may be quoted', (_, html, isAnswer, isQuoted) => {
  expect(readMetaMarkers(html, isAnswer)).toMatchObject({ message: guid, isQuoted });
});
