import { beforeEach, expect, it, vi } from 'vitest';
import { readCarried } from './carried';
import { gmail } from './gmail';

beforeEach(() => {
  vi.stubGlobal('SERVICE_DOMAINS', ['quorvel.example']);
  return () => vi.unstubAllGlobals();
});

const guid = '0123456789abcdef0123456789abcdef';
const message = `https://quorvel.example/acme?mg=${guid}`;
const document = `https://quorvel.example/acme#d/a/v/${guid}/`;
const words = "I can't open this, the deadline is Friday.";

type Writer = (link: string) => string;

function guidsIn(write: Writer, body: { isHtml: boolean; isAnswer?: boolean }) {
  return [message, document].map((link) => readCarried({ content: write(link), ...body }, {}).link?.guid);
}

it.each<[string, boolean, Writer]>([
  ['with markup', true, (link) => `<p>You have a secure message.</p><a href="${link}">Open it</a>`],
  ['with a ruled line', false, (link) => `From: Petra\n${'-'.repeat(60)}\nOpen it: ${link}\n`],
  ['signed', false, (link) => `--------------- BEGIN PELVOR SIGNATURE ---------------\nx\n\nOpen it: ${link}\n`],
  ...[
    ['From: Petra', 'Sent: Monday'],
    ['Von: Petra', 'Gesendet: Montag'],
    ['De : Petra', 'Envoyé : lundi'],
    ['De: Petra', 'Enviado: lunes'],
  ].map((fields): [string, boolean, Writer] => [
    `with the fields ${fields}`,
    false,
    (link) => `You have a secure message.\n${'_'.repeat(40)}\n${fields.join('\n')}\n\nOpen it: ${link}\n`,
  ]),
])('finds the link of a notice %s', (_, isHtml, write) => {
  expect(guidsIn(write, { isHtml })).toEqual([guid, guid]);
  expect(guidsIn(write, { isHtml, isAnswer: false })).toEqual([guid, guid]);
});

it.each<[string, boolean, Writer]>([
  ['Gmail', false, (link) => `${words}\r\n\r\nOn Mon, Petra wrote:\r\n\r\n> Open it: ${link}\r\n`],
  ['Gmail', true, (link) => `${words}<div class="gmail_quote"><a href="${link}">Open it</a></div>`],
  ['Outlook', false, (link) => `${words}\n\n________________________________\nVon: Petra\n\n${link}`],
  ['Outlook', false, (link) => `${words}\n\n-----Original Message-----\nFrom: Petra\n\n${link}`],
  [
    'Outlook on a desktop',
    false,
    (link) => `${words}\r\n\r\nDe : Petra <petra@acme.example>\r\nEnvoyé : lundi 7 mai\r\n\r\n${link}`,
  ],
  ['Outlook', true, (link) => `${words}<div id="x_divRplyFwdMsg"></div><a href="${link}">Open</a>`],
  [
    'Outlook on a desktop',
    true,
    (link) => `${words}<div style="border:none;border-top:solid #E1E1E1 1.0pt"></div><a href="${link}">Open</a>`,
  ],
  ['Apple Mail', true, (link) => `${words}<blockquote type="cite"><a href="${link}">Open</a></blockquote>`],
])('does not find the link that an answer from %s quotes, HTML %s', (_, isHtml, write) => {
  expect(guidsIn(write, { isHtml, isAnswer: true })).toEqual([undefined, undefined]);
});

it.each([
  ['a notice', {}, guid],
  ['a notice, but not if an answer quotes it', { 'In-Reply-To': '<notice@acme.example>' }, undefined],
])('finds in a Gmail the link of %s', (_, headerHash, found) => {
  const text = { mimeType: 'text/plain', content: `From: Petra\nSent: Monday\n\n${message}`, parts: [], body: {} };
  const payload = {
    mimeType: 'multipart/mixed',
    headerHash,
    parts: [text],
    partHash: { 'text/plain': text },
    body: {},
  };
  const mail = gmail.toMail({ id: '1', payload, labelHash: {}, internalDate: '0' });
  expect(mail?.carried.link?.guid).toBe(found);
});

it.each([
  ['a long line of dashes', '-', 2000],
  ['many empty lines', '\n', 100_000],
])('reads %s at once', (_, sign, count) => {
  const start = performance.now();
  readCarried({ content: `${sign.repeat(count)}x`, isHtml: false, isAnswer: true }, {});
  expect(performance.now() - start).toBeLessThan(1000);
});
