import { describe, expect, it } from 'vitest';
import type { RouteRecord } from '#app/routing/route';
import { mailActionOf, safeBody, withSignatureAsElement } from './mailContent';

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

it('turns the signature comment of a notification, and no other, into a hidden element', () => {
  const block = ['BEGIN', 'END']
    .map((edge) => `--------------- ${edge} PELVOR SIGNATURE ---------------`)
    .join('\r\nx\r\n');
  expect(withSignatureAsElement(`<!-- a --><!--\r\n${block}\r\n -->`)).toBe(
    `<!-- a --><div style="display:none">\r\n${block}\r\n</div>`,
  );
});
