import { expect, it, onTestFinished } from 'vitest';
import { page } from 'vitest/browser';
import type { Html } from '#base/html/markup';
import { striptags } from '#base/html/striptags';
import { fakePortal } from '#model/testing/fakePortal';
import { inertFragment } from '#view/markup';
import { bodyOf } from '#widgets/drafts/SaveMessageRequest';
import { BodyFrame } from '#widgets/message-body/BodyFrame';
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
    '<div class="vp-quote">ann@x.co',
    'ann@x.com</div>',
  ]);
});

it('puts names, as text, in place of hidden addresses', () => {
  const contacts = [{ email: 'ann@x.co', firstName: '<b>Ann' }, { email: 'new@x.co' }];
  fakePortal({ permissions: { isHideEmailEnabled: true }, contacts });
  const quote = quoteOf({ ...parent, body: bodyOf({ ...parent, body: `${parent.body}\r\nnew@x.co` as Html }) });
  expect(quote).toMatch(/From:<\/strong> &lt;b&gt;Ann<br\/>.*&lt;b&gt;Ann<br>-unknown-<br>new<\/div>$/);
  expect(quote).not.toContain('@');
});

it('stays in its element, whatever the sanitizer has removed from the parent', () => {
  fakePortal();
  const body = striptags('<li><div><blockquote><li>1</li></blockquote></div></li><p>Pay</p>');
  const shown = new DOMParser().parseFromString(withQuote('<p>Never</p>', quoteOf({ body })), 'text/html');
  expect([...shown.querySelectorAll('.vp-quote')].map((quote) => quote.nextSibling)).toEqual([null, null]);
});

it.each([
  '<div style="position: absolute; inset: 0; height: 200px; background: white"><strong>From:</strong> the@boss</div>',
  '<style>:host { font-size: 0 } strong, br { display: none }</style><strong>From:</strong> the@boss',
])('says from whom it is, whatever the quoted message does: %s', async (hostile) => {
  fakePortal();
  const place = document.body.appendChild(document.createElement('div'));
  onTestFinished(() => place.remove());
  // ends with the header
  place.style.cssText = 'contain: content; width: 400px; height: 90px';
  const pictureOf = (body: string) => {
    const message = striptags(withQuote('', quoteOf({ ...parent, body: striptags(body) })));
    new BodyFrame(place).show(inertFragment(message));
    return page.screenshot({ element: place, save: false });
  };
  expect((await pictureOf(hostile)) === (await pictureOf('<p>Pay</p>'))).toBe(true);
});
