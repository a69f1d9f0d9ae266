import { expect, it } from 'vitest';
import { escapeTags } from './markup';
import { allowedTags, fragmentForPage, striptags, striptagsFromMail } from './striptags';
import { striptagsFromName } from './striptagsFromName';

// First in this file: the editor may be the first to use the sanitizer.
it('checks the URLs of a fragment', () => {
  const fragment = fragmentForPage('<a href="javascript:alert(1)">a</a><title>b</title>');
  expect([...fragment.childNodes].map((node) => (node as Element).outerHTML)).toEqual(['<a href="#">a</a>']);
});

it.each([
  // elements
  ['<script>let a;</script><P>b', 'let a;<p>b</p>'],
  ['<html><head><style>p{}</style></head><body><font><i>a</i></font></body></html>', '<style>p{}</style><i>a</i>'],
  [
    '<STYLE type="a">\n<!-- p.A, li.A\n{size:1;margin:0cm;\nmso-margin-top-alt:auto} @page {} -->\n</STYLE>b',
    '<style type="a"> p.A, li.A\n{margin:0cm} @page {} </style>b',
  ],
  ['<iframe src="a">b <i>c</i></iframe><noscript><u>d</u></noscript>', 'b <i>c</i><u>d</u>'],
  ['<!-- a -->b<!-->c<!d>e<!doctype html><p>f</p>', 'bce<p>f</p>'],
  ['<frameset><frame src="a"></frameset><p>b</p>', '<p>b</p>'],
  ['a<b', 'a'],
  ['<!-- a', ''],
  ['1 < 2 & <b>3</ b>4', '1 &lt; 2 &amp; <b>34</b>'],
  ['a & b', 'a &amp; b'],
  // attributes
  ['<a href="javascript:alert(1)" onclick="alert(1)">a</a>', '<a href="#">a</a>'],
  ['<img src="a.png" onerror="alert(1)">', '<img src="a.png">'],
  ['<p style="width: expression(alert(1))" title="1>0">a</p>', '<p title="10">a</p>'],
  ['<a target="_blank" id="top" x="y">a</a>', '<a target="_blank" id="top">a</a>'],
  ['<a interestfor="b" commandfor="b" ping="//x.org">a</a><div popover>b</div>', '<a>a</a><div>b</div>'],
  ['<a title="Why "this is so"">a</a><b IS="x-y">b</b>', '<a title="Why" is="">a</a><b is="">b</b>'],
  ['<p contenteditable autofocus tabindex="1" accesskey="a">a</p>', '<p>a</p>'],
  [
    '<table width="600" bgcolor="red" cellpadding="0"></table>',
    '<table width="600" bgcolor="red" cellpadding="0"></table>',
  ],
])('cleans %s', (html, cleaned) => {
  expect(striptags(html)).toBe(cleaned);
});

it.each([
  ['a', 'href', ' javascript:alert(1)', false],
  ['a', 'href', 'java\nscript:alert(1)', false],
  ['a', 'href', '\u0001JavaScript:alert(1)', false],
  ['a', 'href', 'java<script:alert(1)', false],
  ['a', 'href', 'da>ta:text/html,a', false],
  ['a', 'href', 'vbscript:a', false],
  ['a', 'href', 'data:text/html,a', false],
  ['a', 'href', 'data:image/png,a', false],
  ['img', 'src', 'data:text/html,a', false],
  ['img', 'src', 'data:image/png;base64,aa', true],
  ['img', 'src', 'cid:picture@mail', true],
  ['video', 'poster', 'javascript:a', false],
  ['a', 'href', 'javascript-guide.html', true],
  ['a', 'href', 'tel:+49', true],
  ['a', 'href', 'outlook:a', true],
  ['a', 'title', 'javascript: a language', true],
])('decides by the scheme of <%s %s="%s">', (tag, name, address, isKept) => {
  const body = document.createElement('template');
  body.innerHTML = striptags(`<${tag} ${name}="${address}">`);
  expect(body.content.querySelector(tag)?.getAttribute(name)).toBe(isKept ? address : '#');
});

it.each([
  '<svg><p><style><a title="</style><img src=x onerror=alert(1)>">',
  '<math><mtext><table><mglyph><style><!--</style><img title="--&gt;&lt;img src=x onerror=alert(1)&gt;">',
  '<noscript><p title="</noscript><img src=x onerror=alert(1)>">',
  '<style><!--</style><img src=x onerror=alert(1)>--></style>',
  '<style><!--<!--</style><!-- --></style><img src=x onerror=alert(1)>--></style>',
  '<svg><style><!--<a title="--></style><img src=x onerror=alert(1)>">',
])('leaves no script that comes alive when %s is parsed again', (html) => {
  const body = document.createElement('template');
  body.innerHTML = striptags(html);
  expect(body.content.querySelector('[onerror]')).toBeNull();
});

it.each([
  ['<img src="/a"><a href="#m/am">b</a><td background="c">', '<img><a>b</a>'],
  ['<img src="cid:a"><a href="mailto:a@x.org">b</a>', '<img src="cid:a"><a href="mailto:a@x.org">b</a>'],
  ['<p style="background: url(https://x.org/a)">', '<p style="background: url(https://x.org/a)"></p>'],
  [String.raw`<p style="background: \75rl(/a)">`, '<p style="background: blocked(/a)"></p>'],
  [String.raw`<style>a {} <\/\style><img src=x onerror=alert(1)>`, ''],
])('takes from the mail %s what would call the application', (html, cleaned) => {
  expect(striptagsFromMail(html)).toBe(cleaned);
});

it('keeps only the elements asked for', () => {
  const html = '<p>a <b>b</b></p><meta name="X-Id" content="1">';
  expect(striptags(html, [])).toBe('a b');
  expect(striptags(html, ['meta'])).toBe('a b<meta name="X-Id" content="1">');
  expect(striptags(undefined)).toBe('');
  expect(allowedTags).toHaveLength(65);
});

it('takes names, styles and the referrer from what enters the page', () => {
  const html = '<style>* { display: none }</style><img name="cookie" id="App" alt="a">';
  const page = document.createElement('div');
  page.append(fragmentForPage(html));
  expect(page.innerHTML).toBe('<img alt="a" referrerpolicy="no-referrer">');
});

it.each([
  ['Ann <b>Smith</b>', 'Ann Smith'],
  ['A < B & C', 'A < B & C'],
  ['Smith &amp; Co &lt;b>', 'Smith & Co &lt;b>'],
  ['<<b>script>Ann', 'Ann'],
  ['Ann<!-- > --> Smith<a title=">">', 'Ann Smith'],
  ["Ann <O'Brien", 'Ann '],
])('strips tags from the name %s', (name, stripped) => {
  expect(striptagsFromName(name)).toBe(stripped);
});

it('preserves angle brackets in plain text', () => {
  const body = document.createElement('p');
  body.innerHTML = escapeTags('From <ann@example.org> &amp; <img src=x>');
  expect(body.textContent).toBe('From <ann@example.org> & <img src=x>');
});
