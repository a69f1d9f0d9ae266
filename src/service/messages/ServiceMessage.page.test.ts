import { afterEach, expect, it, vi } from 'vitest';
import { json, stubFetch } from '../testing/stubFetch';
import type { MessageAnswer } from './MessageRecord';
import { ServiceMessage } from './ServiceMessage';

afterEach(() => {
  vi.unstubAllGlobals();
});

const read = (message: object): Promise<MessageAnswer> => {
  stubFetch(() => json(message));
  return new Promise((resolve) => ServiceMessage.getMessage({ messageGuid: '7' }, resolve));
};

it.each([
  ['Tom &amp; Jo &#8211; &copy;', 'Tom & Jo – ©'],
  ['Offer &#8238;fdp.exe', 'Offer fdp.exe'],
  ['Recht&ethik &amp; R&D', 'Recht&ethik & R&D'],
  ['<b>Recht&ethik</b>', 'Recht&ethik'],
  ['<script>Hello</script> <b>you</b>', 'Hello you'],
  ['a < b, or <ann@acme.example>?', 'a < b, or <ann@acme.example>?'],
  ['&lt;img src=x onerror=go()&gt;', '<img src=x onerror=go()>'],
])('converts the subject %s to plain text', async (subject, text) => {
  expect(await read({ subject })).toEqual({ subject: text });
});

it.each([
  ['HTML', '<p onclick="go()">Hi &amp; bye</p><script>go()</script>', '<p>Hi &amp; bye</p>go()'],
  [
    'mfText',
    'From <ann@acme.example> &amp; Law&ethics <script>',
    'From &lt;ann@acme.example&gt; &amp; Law&amp;ethics &lt;script&gt;',
  ],
])('sanitises a body in %s format', async (bodyFormat, body, cleaned) => {
  expect((await read({ bodyFormat, body })).body).toBe(cleaned);
});

it('sanitises the message fields of an error response', async () => {
  const refusal = { responseStatus: { errorCode: '915', message: 'Recalled' }, subject: '<i>Clocks</i>' };
  expect(await read(refusal)).toEqual({ ...refusal, subject: 'Clocks' });
});
