import { expect, it, onTestFinished } from 'vitest';
import { escapeTags } from '#base/html/markup';
import { striptags } from '#base/html/striptags';
import { BodyFrame } from './BodyFrame';
import { messageBody } from './messageBody';

const drawn = (content: DocumentFragment) => {
  const place = document.createElement('div');
  place.append(content);
  return place.innerHTML.replace(/<!--.*?-->/g, '');
};
const show = (body: string, nameOf?: (address: string) => string) =>
  drawn(messageBody(striptags(body), { isPlainText: false, nameOf }));

it('keeps the line breaks of plain text, and shows its tags as text', () => {
  const body = escapeTags('a <b>\r\nc\nwww.x.org/d.');
  const link = '<a href="http://www.x.org/d" target="_blank" rel="external noopener noreferrer">www.x.org/d</a>';
  expect(drawn(messageBody(body, { isPlainText: true }))).toBe(`a &lt;b&gt;<br>c<br>${link}.`);
});

it.each([
  ['www.x.org', 'http://www.x.org', '_blank'],
  ['https://x.org/?a=1', 'https://x.org/?a=1', '_blank'],
  ['#top', '#top', ''],
  ['MAILTO:bo@x.org?Subject=C%2B%2B and C++', '#m/_/c?to=bo%40x.org&subject=C%2B%2B+and+C%2B%2B', ''],
])('rewrites a link to %s', (target, href, window) => {
  const content = messageBody(striptags(`<a href="${target}">mailto:</a>`), { isPlainText: false });
  const link = content.querySelector('a')!;
  expect([link.getAttribute('href'), link.target, link.text]).toEqual([href, window, 'mailto:']);
});

it('links URLs in text, but not email addresses or URLs inside links and styles', () => {
  const kept = '<style>a { color: red } /* x.org */</style><p>bo@x.org</p>';
  expect(show(kept)).toBe(kept);
  const links = messageBody(striptags('<p>(x.org) or https://y.org/z, <a href="#">z.org</a></p>'), {
    isPlainText: false,
  }).querySelectorAll('a');
  expect([...links].map((link) => link.getAttribute('href'))).toEqual(['http://x.org', 'https://y.org/z', '#']);
});

it('requests nothing for a video or a sound before the reader plays it', () => {
  expect(
    show(
      '<video src="https://x.org/a" poster="https://x.org/b"></video><audio src="https://x.org/c" preload="auto"></audio>',
    ),
  ).toBe(
    '<video src="https://x.org/a" preload="none" controls=""></video><audio src="https://x.org/c" preload="none" controls=""></audio>',
  );
});

it('keeps the stated proportions of a photo in a column that is narrower', () => {
  const column = document.body.appendChild(document.createElement('div'));
  onTestFinished(() => column.remove());
  column.style.width = '300px';
  const photo = '<img width="624" height="351" style="width:6.5in;height:3.6562in">';
  new BodyFrame(column).show(messageBody(striptags(photo), { isPlainText: false }));
  const { offsetWidth, offsetHeight } = column.firstElementChild!.shadowRoot!.querySelector('img')!;
  expect([offsetWidth, offsetHeight]).toEqual([300, 169]);
});

it("scales point sizes with the reader's font size", () => {
  expect(show('<p style="font-size: 14pt">a</p><p style="font-size:10.5pt">font-size:12pt</p>')).toBe(
    '<p style="font-size:1.1667rem">a</p><p style="font-size:10.5pt">font-size:12pt</p>',
  );
});

it.each([
  '@import "https://x.org/a.css";',
  '@IMPORT url(https://x.org/a.css) screen;',
  String.raw`@\69mport "https://x.org/a.css";`,
  String.raw`@\000049 m\port/**/"https://x.org/a.css" layer(a)`,
  '@font-face { font-family: a; src: url(https://x.org/a.woff2) }',
])('takes a rule with which the sender could change the words later from a message and its quotes: %s', (css) => {
  const place = document.createElement('div');
  document.body.append(place);
  onTestFinished(() => place.remove());
  const text = `<style>p { color: red }</style><style>${css}</style><p>Pay</p>`;
  const body = striptags(`${text}<div class="vp-quote">${text}</div>`);
  new BodyFrame(place).show(messageBody(body, { isPlainText: false }));
  const frame = place.firstElementChild!.shadowRoot!;
  const quote = frame.querySelector('.vp-quote > *')!.shadowRoot!;
  const styles = [frame, quote].flatMap((root) => [...root.querySelectorAll<HTMLStyleElement>('style + style')]);
  const rules = styles.flatMap(({ sheet }) => [...sheet!.cssRules]);
  expect(rules.map(({ cssText }) => cssText)).toEqual(['p { color: red; }', 'p { color: red; }']);
});

it('replaces addresses with names, without allowing markup injection', () => {
  const names: Record<string, string> = {
    'bo@x.org': '"><img src=x onerror=alert(1)>',
    'di@x.org': 'javascript:alert(1)',
  };
  const content = messageBody(
    striptags(
      '<p title="cy@x.org">bo@x.org, cy@x.org <a href="di@x.org">Di</a> <a href="mailto:bo%40x.org">Bo</a></p>',
    ),
    { isPlainText: false, nameOf: (address) => names[address] ?? '-unknown-' },
  );
  expect(content.textContent).toBe('"><img src=x onerror=alert(1)>, -unknown- Di Bo');
  expect(content.querySelector('img')).toBeNull();
  expect(content.querySelector('p')!.title).toBe('-unknown-');
  expect(content.querySelector('a')!.getAttribute('href')).toBe('javascriptalert1');
  expect(drawn(content)).not.toMatch(/@x|%40x/);
});

it('replaces a whole address, since a part of it may belong to somebody else', () => {
  const nameOf = (address: string) => `[${address}]`;
  expect(show("<p>To 'jörg.o'bo@x.org'</p>", nameOf)).toBe("<p>To '[jörg.o'bo@x.org]'</p>");
});

it("does not let a name become a link's scheme", () => {
  const body = striptags('<a href="eve@x.org:alert(1)">Open</a>');
  const content = messageBody(body, { isPlainText: false, nameOf: () => 'javascript' });
  expect(content.querySelector('a')!.getAttribute('href')).toBe('#');
});

it('shows a long word in a moment, also where addresses are hidden', () => {
  const word = 'a'.repeat(100_000);
  const start = performance.now();
  expect(show(word, () => '') === word).toBe(true);
  expect(performance.now() - start).toBeLessThan(3000);
});
