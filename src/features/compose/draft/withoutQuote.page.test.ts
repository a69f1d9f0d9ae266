import { expect, it } from 'vitest';
import type { Html } from '#base/html/markup';
import { withQuote } from './saveRequest';
import { withoutQuote, withoutSignature } from './withoutQuote';

const quote = '<b>Subject:</b> Clocks<br/><br/><div class="vp-quote"><p>Tick tock</p><p>Tick</p></div>' as Html;
const body = withQuote('<p>Yes</p>', quote);

it.each([
  ['above it', body, ['Yes']],
  ['below it', `${body}<p>Ann</p>`, ['Yes', 'Ann']],
  ['between its paragraphs', body.replace('<p>Tick</p>', '<p>Not now</p><p>Tick</p>'), ['Yes', 'Not now']],
  ['between its words', body.replace('tock', 'or not tock'), ['Yes', 'or not']],
  ['where Enter has split it', body.replace('<p>Tick</p>', '</div></div>No<div class="vp-quote">Tick'), ['Yes', 'No']],
])('leaves what was typed %s', (_, text, lines) => {
  const left = document.createElement('div');
  left.innerHTML = withoutQuote(text, quote);
  expect([...left.childNodes].map(({ textContent }) => textContent).filter(Boolean)).toEqual(lines);
});

it('removes the whole quote if the original is unknown', () => {
  expect(withoutQuote(body, undefined)).toBe('<p>Yes</p><br><br>');
});

it.each([
  ['as it was begun', '<p>Tick</p><p><br></p><p>Ann</p><p>Any <i>attached</i> file is yours.</p>', 'Tick'],
  ['with its words above', '<p><i>attached</i></p><p>Ann</p><p>Any <i>attached</i> file is yours.</p>', 'attached'],
  ['with an older one', '<p>Tick</p><p>Ann Ott</p><p>Any <i>attached</i> file is yours.</p>', 'Tick Ann Ott'],
  ['without one', '<p>See</p><p>attached file</p>', 'See attached file'],
])('leaves what the user has written in a body %s', (_, text, words) => {
  const signature = '<p class="MsoNormal">Ann</p><p>Any <i>attached</i> file is yours.</p>';
  const left = document.createElement('div');
  left.innerHTML = withoutSignature(text, signature);
  expect(left.textContent.trim().replace(/\s+/g, ' ')).toBe(words);
});
