import { describe, expect, it, onTestFinished } from 'vitest';
import type { RouteRecord } from '#app/routing/route';
import type { Html } from '#base/html/markup';
import { fakePortal } from '#model/testing/fakePortal';
import { quoteOf } from '../start/quote';
import { mailActionOf, prefillOf, safeBody, withConfinedQuote, withSignatureAsElement } from './mailContent';

describe('mailActionOf', () => {
  it.each<[RouteRecord, string]>([
    [{ action: 'c', folder: 'drafts', guid: 'A1' }, 'draft'],
    [{ action: 'c', folder: 'drafts' }, 'new'],
    [{ action: 'c', folder: 'inbox', guid: 'A1' }, 'new'],
    [{ action: 'ra', folder: 'drafts', guid: 'A1' }, 'replyall'],
  ])('takes %o for %s', (route, action) => {
    expect(mailActionOf(route, 'drafts')).toBe(action);
  });
});

describe('safeBody', () => {
  it('keeps the brackets and line breaks of a plain text', () => {
    expect(safeBody({ content: '<b>2</b>\r\n3', isHtml: false })).toMatch(/^&lt;b&gt;2&lt;\/b&gt;<br ?\/?>3$/);
  });

  it('drops scripts and handlers from HTML', () => {
    expect(safeBody({ content: '<p onclick="go()">Hi</p><script src="go.js"></script>', isHtml: true })).toBe(
      '<p>Hi</p>',
    );
  });
});

it.each(['reply', 'replyall'] as const)(
  'shows the address of a %s that goes to another one than the sender’s',
  (action) => {
    fakePortal();
    const wanda = { name: 'Wanda', address: 'wanda@acme.example' };
    const answered = (address: string) => {
      const mail = {
        id: 'a',
        subject: '',
        body: '' as Html,
        from: wanda,
        isOwn: false,
        to: [],
        cc: [],
        bcc: [],
        time: undefined,
        hasFiles: false,
      };
      return prefillOf({ action, mail: { ...mail, replyTo: [{ ...wanda, address }] } }).to;
    };
    expect(answered('eve@x.example')).toEqual([{ address: 'eve@x.example', text: 'eve@x.example' }]);
    expect(answered('Wanda@acme.example')).toEqual([{ address: wanda.address, text: 'Wanda' }]);
  },
);

it('lets the styles of a quoted mail apply to the quote alone, also in a program that shows the mail as one page', () => {
  const css = [
    'b, i, strong { color: rgb(1, 2, 3) }',
    'div { overflow: visible !important }',
    '@media all { b, :is(u, i) { font-size: 9px } }',
    String.raw`b::before { content: "\3c/style>\3cstyle>b{color:red}" }`,
  ];
  fakePortal();
  const quote = quoteOf({ body: safeBody({ content: `<style>${css.join('\n')}</style><i>Pay</i>`, isHtml: true }) });
  const page = document.body.appendChild(document.createElement('iframe')).contentDocument!;
  onTestFinished(() => page.defaultView!.frameElement!.remove());
  page.body.innerHTML = withConfinedQuote('<b>Never</b>', quote);
  const lookOf = (selector: string) => {
    const { color, fontSize, overflowY } = page.defaultView!.getComputedStyle(page.querySelector(selector)!);
    return [color, fontSize, overflowY];
  };
  expect(lookOf('b')).toEqual(['rgb(0, 0, 0)', '16px', 'visible']);
  expect(lookOf('strong')).toEqual(['rgb(0, 0, 0)', '16px', 'visible']);
  expect(lookOf('i')).toEqual(['rgb(1, 2, 3)', '9px', 'visible']);
  expect(lookOf('.vp-quote > div')).toEqual(['rgb(0, 0, 0)', '16px', 'clip']);
});

it('turns the signature comment of a notification, and no other, into a hidden element', () => {
  const block = ['BEGIN', 'END']
    .map((edge) => `--------------- ${edge} PELVOR SIGNATURE ---------------`)
    .join('\r\nx\r\n');
  expect(withSignatureAsElement(`<!-- a --><!--\r\n${block}\r\n -->`)).toBe(
    `<!-- a --><div style="display:none">\r\n${block}\r\n</div>`,
  );
});
