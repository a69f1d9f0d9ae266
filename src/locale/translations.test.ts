import { expect, test } from 'vitest';
import { texts as de } from './de/index';
import { texts as en } from './en/index';
import { texts as es } from './es/index';
import { texts as fr } from './fr/index';

/** What screens rely on in a text: tokens that take a value, tags, blanks where it is joined to another, being there. */
const fixedParts = (text: string) =>
  JSON.stringify([
    text.match(/%\w+%|\{\w+\}|5GB|<[^>]*>/g)?.sort(),
    [/^\s/, /\s$/, /\S/].map((pattern) => pattern.test(text)),
  ]);

type Table = string | { [key: string]: Table };

/** Every text that lost or changed such a part, with its key. */
function faults(translation: Table, english: Table, key: string): string[] {
  if (typeof translation === 'string' || typeof english === 'string')
    return fixedParts(`${translation}`) === fixedParts(`${english}`) ? [] : [`${key}: ${translation} | ${english}`];
  const shorter = Array.isArray(english) && Object.keys(translation).length !== english.length;
  const below = Object.keys(translation).flatMap((name) =>
    faults(translation[name]!, english[name]!, `${key}.${name}`),
  );
  return shorter ? [`${key}: should have ${english.length} elements`, ...below] : below;
}

test.each(Object.entries({ de, es, fr }))('%s keeps what screens rely on in the English texts', (code, texts) => {
  expect(faults(texts as Table, en as object as Table, code)).toEqual([]);
});
