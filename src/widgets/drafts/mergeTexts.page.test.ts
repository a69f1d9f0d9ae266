import { expect, it } from 'vitest';
import { mergeTexts, textOf } from './mergeTexts';

const plain = (html: string) => textOf(html).replaceAll('\n', ' / ');

it.each<[string, here: string, common: string | undefined, stored: string, merged: string, isMixed: boolean]>([
  ['paragraphs', '<p>A</p><p>B</p><p>C</p>', '<p>A</p><p>C</p>', '<p>A!</p><p>C</p><p>D</p>', 'A! / B / C / D', false],
  [
    'new paragraphs at one place',
    '<p>Dear Ann,</p><p>Come.</p>',
    '<p></p>',
    '<p>Hi</p>',
    'Dear Ann, / Come. / Hi',
    false,
  ],
  [
    'words of one paragraph',
    '<p>The fee was high.</p>',
    '<p>The fee is high.</p>',
    '<p>The fee is low.</p>',
    'The fee was low.',
    true,
  ],
  [
    'words at one place',
    '<p>See you soon</p>',
    '<p>See you</p>',
    '<p>See you on Monday</p>',
    'See you soon on Monday',
    true,
  ],
  ['a blank', '<p>1Tablette</p><p>Ann</p>', '<p>1Tablette</p>', '<p>1 Tablette</p>', '1 Tablette / Ann', false],
  ['a deletion', '<p>B</p><p>C</p>', '<p>A</p><p>B</p>', '<p>A</p><p>B!</p>', 'B! / C', false],
  [
    'a paragraph that one side has deleted',
    '<p>B</p>',
    '<p>A one</p><p>B</p>',
    '<p>A one two</p><p>B</p>',
    'A one two / B',
    false,
  ],
  ['a word that begins another one', '<p>Ann</p>', '', '<p>I met Anna.</p>', 'Ann / I met Anna.', false],
  ['what both have written', '<p>A</p><p>B</p>', '', '<p>A</p><p>C</p>', 'A / B / C', false],
  [
    'texts that have come from an unknown one',
    '<p>A</p><p>I come at five</p>',
    undefined,
    '<p>A</p><p>I come</p><p>C</p>',
    'A / I come at five / C',
    false,
  ],
  [
    'texts above a quote that is written in two ways',
    `<p>One</p><br/><hr class="vp-extra"/><div class="vp-quote"><b>Subject:</b> L&#39;offre</div>`,
    `<p></p><br/><hr class="vp-extra"/><div class="vp-quote"><b>Subject:</b> L&#39;offre</div>`,
    `<p>Two</p><br><hr class="vp-extra"><div class="vp-quote"><b>Subject:</b> L'offre</div>`,
    "One / Two / Subject: L'offre",
    false,
  ],
])('merges %s', (_, here, common, stored, merged, isMixed) => {
  const result = mergeTexts(here, common, stored);
  expect([plain(result.html), result.isMixed]).toEqual([merged, isMixed]);
});

it('keeps the pictures of both sides, and a formatting', () => {
  const picture = (data: string) => `<p><img src="data:image/png;base64,${data}"></p>`;
  const { html } = mergeTexts(`<p><b>A</b></p>${picture('AA')}`, '<p>A</p>', `<p>A</p>${picture('BB')}<p>C</p>`);
  expect(html).toBe(`<p><b>A</b></p>${picture('AA')}${picture('BB')}<p>C</p>`);
});

it.each([
  ['a line in a cell', 'A x', 'A', '<div>A</div><div>B</div>', '<div>A x</div><div>B</div>'],
  ['a line in a cell that is written on nowhere else', 'A', 'A', 'A<br>B', 'A<br>B'],
  ['what two people write in an empty cell', 'A', '<br>', 'B', 'A B'],
])('keeps a table whole with %s', (_, here, common, stored, merged) => {
  const table = (cell: string, end = '') =>
    `<table><tbody><tr><td>${cell}</td><td>C</td></tr></tbody></table><p>D${end}</p>`;
  expect(mergeTexts(table(here, ' E'), table(common), table(stored)).html).toBe(table(merged, ' E'));
});

it('keeps the rows whole that two people add at the same place', () => {
  const row = (cell: string) => `<tr><td>${cell}</td><td><br></td></tr>`;
  const table = (...cells: string[]) => `<table><tbody>${cells.map(row).join('')}</tbody></table>`;
  const { html } = mergeTexts(table('A', 'here', 'B'), table('A', 'B'), table('A', 'there', 'B'));
  expect(html).toBe(table('A', 'here', 'there', 'B'));
});
