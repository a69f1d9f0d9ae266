import { beforeEach, expect, it, vi } from 'vitest';
import { readCarried } from './carried';

beforeEach(() => {
  vi.stubGlobal('SERVICE_DOMAINS', ['quorvel.example']);
  return () => vi.unstubAllGlobals();
});

const guid = '0123456789abcdef0123456789abcdef';
const message = `https://quorvel.example/acme?mg=${guid}`;
const document = `https://quorvel.example/acme#d/a/v/${guid}/`;
const words = "I can't open this, the deadline is Friday.";

it.each([
  ['a notice', false, (link: string) => `You have a secure message.\n\nFrom: Petra\n\nOpen it: ${link}\n`, guid],
  ['a notice', true, (link: string) => `<p>You have a secure message.</p><a href="${link}">Open it</a>`, guid],
  ['a notice with a ruled line', false, (link: string) => `From: Petra\n${'-'.repeat(60)}\nOpen it: ${link}\n`, guid],
  ['Gmail', false, (link: string) => `${words}\r\n\r\nOn Mon, Petra wrote:\r\n\r\n> Open it: ${link}\r\n`, undefined],
  ['Gmail', true, (link: string) => `${words}<div class="gmail_quote"><a href="${link}">Open it</a></div>`, undefined],
  [
    'Outlook',
    false,
    (link: string) => `${words}\n\n________________________________\nVon: Petra\n\n${link}`,
    undefined,
  ],
  ['Outlook', false, (link: string) => `${words}\n\n-----Original Message-----\nFrom: Petra\n\n${link}`, undefined],
  ['Outlook', true, (link: string) => `${words}<div id="x_divRplyFwdMsg"></div><a href="${link}">Open</a>`, undefined],
  [
    'Outlook on a desktop',
    true,
    (link: string) =>
      `${words}<div style="border:none;border-top:solid #E1E1E1 1.0pt"></div><a href="${link}">Open</a>`,
    undefined,
  ],
  [
    'Apple Mail',
    true,
    (link: string) => `${words}<blockquote type="cite"><a href="${link}">Open</a></blockquote>`,
    undefined,
  ],
])('finds the link of a notice, but not that which an answer quotes: %s, HTML %s', (_, isHtml, write, found) => {
  const links = [message, document].map((link) => readCarried({ content: write(link), isHtml }, {}).link?.guid);
  expect(links).toEqual([found, found]);
});

it.each([
  ['a long line of dashes', '-', 2000],
  ['many empty lines', '\n', 100_000],
])('reads %s at once', (_, sign, count) => {
  const start = performance.now();
  readCarried({ content: `${sign.repeat(count)}x`, isHtml: false }, {});
  expect(performance.now() - start).toBeLessThan(1000);
});
