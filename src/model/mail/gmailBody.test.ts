import { expect, it } from 'vitest';
import { gmailBody } from './gmailBody';
import type { GmailPart } from './google';

const node = (mimeType: string, fields: Partial<GmailPart>): GmailPart => ({
  ...{ mimeType, filename: '', headers: [], body: { size: 1 }, parts: [], partHash: {} },
  ...fields,
});
const plain = (content: string, filename = '') => node('text/plain', { content, filename });
const html = (content: string) => node('text/html', { content });
const parts = (kind: string, ...children: GmailPart[]) => node(kind, { parts: children });
const mixed = (...children: GmailPart[]) => parts('multipart/mixed', ...children);
const alternative = (...children: GmailPart[]) => parts('multipart/alternative', ...children);
const photo = node('image/jpeg', { filename: 'Roof.jpg' });
const attachedMail = parts('message/rfc822', alternative(plain('Theirs'), html('Theirs')));

it.each<[string, GmailPart, string]>([
  [
    'texts around a photo',
    mixed(plain('It leaks:'), photo, plain('Sent from my phone')),
    'It leaks:\nSent from my phone',
  ],
  [
    'HTML around a photo, with a plain alternative',
    alternative(plain('Plain'), mixed(html('It leaks:'), photo, html('Bye'))),
    'It leaks:<div></div>Bye',
  ],
  ['HTML that stands before its plain alternative', alternative(html('Hello'), plain('Plain')), 'Hello'],
  [
    'the footer of a mailing list',
    mixed(html('<p>Hello</p>'), plain('List <l@x>\nBye')),
    '<p>Hello</p><div></div>List &lt;l@x&gt;<br/>Bye',
  ],
  [
    'a text beside an attached mail and a text file',
    mixed(plain('See below'), attachedMail, plain('Desk', 'a.txt')),
    'See below',
  ],
  ['nothing but an attached mail', mixed(attachedMail), ''],
  ['a calendar that is the whole mail', node('text/calendar', { content: 'BEGIN' }), 'BEGIN'],
])('shows %s', (_, payload, content) => {
  expect(gmailBody(payload)).toEqual({ content, isHtml: content.includes('<') || content === 'Hello' });
});
