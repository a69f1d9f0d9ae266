/*
 * Builds style sheets from theme records and checks them in two ways: as text, compared with the
 * sheet of another record, or as computed styles of markup that carries the application's class
 * names. The imported style sheet supplies the application's own colours, against which overrides
 * and fallbacks are measured.
 */
import '../../../view/styles/visitors.css';
import { expect, it, onTestFinished } from 'vitest';
import type { ThemeRecord } from '#app/portal/portalSettings';
import { buildTheme } from './buildTheme';

const textOf = (theme: ThemeRecord) => buildTheme(theme).styleText;

/** Applies the theme to some markup, and returns a reader of computed styles. */
function show(theme: ThemeRecord, markup: string) {
  const root = document.createElement('div');
  root.innerHTML = markup;
  root.append(Object.assign(document.createElement('style'), { textContent: textOf(theme) }));
  document.body.append(root);
  // The sheet applies to the whole document, so it must go before the next test. The style element
  // lies inside `root` and leaves with it.
  onTestFinished(() => root.remove());
  return (selector: string) => getComputedStyle(root.querySelector(selector)!);
}

/** The keys that the builder reads when every condition holds. */
function keysRead(): string[] {
  const keys = new Set<string>();
  // Answers with a valid colour or a true flag, because keys behind a condition, such as the text
  // colour of the menu, would go unseen with an empty record.
  const read = (_: object, key: string) => {
    keys.add(key);
    return key.endsWith('Color') ? 'red' : 'true';
  };
  buildTheme(new Proxy({}, { get: read }));
  return [...keys];
}

const addressKeys = ['DefaultFontPath', 'WebAppLoadingAnimation'];

it.each([
  ['a second rule', 'red}body{display:none}'],
  ['a second declaration', 'red;display:none'],
  ['an open comment', 'red/*'],
  ['a variable', 'var(--x, url(/x))'],
  ['an image', 'URL(/x)'],
  ['a keyword', 'inherit'],
  ['an object', { toString: 'red' }],
  ['a list', ['red']],
  ['10,000 characters', `red${' '.repeat(10_000)}`],
])('treats %s as any other unreadable value, in every key', (_, value) => {
  const keys = keysRead().filter((key) => !addressKeys.includes(key));
  // `PanelForeColor` stays valid, so that the last check can tell a working sheet from a broken
  // one: teal is rgb(0, 128, 128).
  const everyKey = (one: unknown) => ({ ...Object.fromEntries(keys.map((key) => [key, one])), PanelForeColor: 'teal' });
  // Guards against a key list that has shrunk, which would let the comparisons pass without
  // testing much.
  expect(keys.length).toBeGreaterThan(90);
  // Compared with another invalid value, not with an empty record, because `isSet` and `isOn`
  // count an invalid value as present.
  expect(textOf(everyKey(value))).toBe(textOf(everyKey('#nonsense')));
  expect(show(everyKey(value), '<p class="dropdown"></p>')('p').color).toBe('rgb(0, 128, 128)');
});

it('closes an open bracket, so that the rules after it still apply', () => {
  const everyKey = Object.fromEntries(keysRead().map((key) => [key, 'rgb(0,0,0']));
  // The hiding rules come last in the sheet, so this one is lost if an earlier value swallows what
  // follows it.
  const style = show({ ...everyKey, WebAppHideForgetMe: true }, '<h1></h1><p class="forget-me-container"></p>');
  expect([style('h1').color, style('p').display]).toEqual(['rgb(0, 0, 0)', 'none']);
});

it.each(addressKeys)('takes only a web address as %s, and keeps it inside its quotes', (key) => {
  for (const address of ['javascript:alert(1)', 'data:image/png,x', 'http://', { href: '/x' }])
    expect(textOf({ [key]: address })).toBe(textOf({}));
  for (const address of ['/x?\\', '/x#\\");}p{display:none}', 'https://a"b.example/', '/x\n}p{display:none}']) {
    // The paragraph would vanish if the address brought in a rule, and the other element would
    // show if the address broke the rules behind it.
    const style = show({ [key]: address, WebAppHideForgetMe: true }, '<p></p><b class="forget-me-container"></b>');
    expect([style('p').display, style('b').display], address).toEqual(['block', 'none']);
  }
});

it.each(['WebAppComposeButtonUpperCase', 'TrackleafSwitchIs3D'])('switches %s off with "false"', (key) => {
  for (const value of [false, 'false', 'FALSE']) expect(textOf({ [key]: value })).toBe(textOf({}));
});

it('colours the module bar only together with the panel headers', () => {
  expect(textOf({ DashboardButtonBackgroundColor: 'red' })).toBe(textOf({}));
});

it.each([
  ['navy', 'rgb(0, 0, 128)'],
  ['yellow', 'rgb(11, 107, 93)'],
  // enough for an icon, but not for text
  ['#888', 'rgb(11, 107, 93)'],
])('takes a %s primary button as the accent only if it can be read', (colour, accent) => {
  const style = show({ PrimaryButtonBackgrondColor: colour }, '<p class="btn-text"></p>');
  expect(style('p').color).toBe(accent);
});

it('keeps a menu readable inside a dark bar, and a message inside a dark panel', () => {
  const bar = show(
    { WebAppHeaderBackgroundColor: 'oklch(0.2 0.1 260)' },
    '<div class="title-banner"><a href="#">a</a><p class="dropdown"></p></div>',
  );
  expect([bar('a').color, bar('p').color]).toEqual(['rgb(255, 255, 255)', 'rgb(23, 33, 30)']);

  // White headings could not be seen on the white message body, so `themable` leaves them out
  // there.
  const dark = { PanelBackgroundColor: '#222', PanelForeColor: '#eee', DefaultHeadingsForeColor: 'white' };
  const panel = show(dark, '<div class="module-content-region"><div class="msg-body"><h1></h1></div></div>');
  expect([panel('.msg-body').backgroundColor, panel('h1').color]).toEqual(['rgb(255, 255, 255)', 'rgb(23, 33, 30)']);
});

it.each([
  { ButtonBackgroundColor: 'navy', ButtonForeColor: 'white' },
  { ButtonBackgroundColor: 'navy' },
  { ButtonForeColor: 'navy' },
])('tells the chosen button from its neighbours with %o', (theme) => {
  const style = show(
    theme,
    '<a class="btn-normal" aria-pressed="false"></a><b class="btn-normal" aria-pressed="true"></b>',
  );
  // The chosen button swaps the two colours, also when the theme gives one and the other is
  // derived.
  expect(style('b').backgroundColor).toBe(style('a').color);
  expect(style('b').color).not.toBe(style('a').color);
});
