import { expect, it } from 'vitest';
import type { Html } from '#base/html/markup';
import { striptags } from '#base/html/striptags';
import { fakePortal } from '#model/testing/fakePortal';
import { bodyOf } from '#widgets/drafts/SaveMessageRequest';
import { withQuote } from '../draft/saveRequest';
import { quoteOf } from './quote';

const parent = {
  sender: { email: 'ann@x.co' },
  date: new Date(2019, 2, 5, 15, 7).toISOString(),
  to: [{ email: 'ann@x.com' }],
  bcc: [{ email: 'secret@x.com' }],
  subject: '<i>Budget</i>',
  body: 'ann@x.co\r\nann@x.com' as Html,
  bodyFormat: 'Text',
};

it('quotes the header as text, without blind copies, and keeps the line breaks of a plain text', () => {
  fakePortal();
  expect(quoteOf({ ...parent, body: bodyOf(parent) }).split(/<br\/?>/)).toEqual([
    '<strong>From:</strong> ann@x.co',
    '<strong>Sent:</strong> Mar 05 2019, 3:07PM',
    '<strong>To:</strong> ann@x.com',
    '<strong>Subject:</strong> &lt;i&gt;Budget&lt;/i&gt;',
    '',
    'ann@x.co',
    'ann@x.com',
  ]);
});

it('puts names, as text, in place of hidden addresses', () => {
  fakePortal({ permissions: { isHideEmailEnabled: true }, contacts: [{ email: 'ann@x.co', firstName: '<b>Ann' }] });
  const quote = quoteOf({ ...parent, body: bodyOf(parent) });
  expect(quote).toMatch(/From:<\/strong> &lt;b&gt;Ann<br\/>.*&lt;b&gt;Ann<br>-unknown-$/);
  expect(quote).not.toContain('@');
});

it('stays in its element, whatever the sanitizer has removed from the parent', () => {
  fakePortal();
  const body = striptags('<li><div><blockquote><li>1</li></blockquote></div></li><p>Pay</p>');
  const page = new DOMParser().parseFromString(withQuote('<p>Never</p>', quoteOf({ body })), 'text/html');
  expect(page.querySelector('.vp-quote')!.nextSibling).toBeNull();
});
