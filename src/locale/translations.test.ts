import { expect, test } from 'vitest';
import { texts as en } from './en/index';
import { languageNames } from './languageNames';

/** What a translation must preserve: tokens, tags, leading and trailing spaces, and whether the text is empty. */
const fixedParts = (text: string) =>
  JSON.stringify([
    text.match(/%\w+%|\{\w+\}|5GB|<[^>]*>/g)?.sort(),
    [/^\s/, /\s$/, /\S/].map((pattern) => pattern.test(text)),
  ]);

type Table = string | { [key: string]: Table };

/** The translated texts whose `fixedParts` differ from English, with their keys. */
function faults(translation: Table, english: Table, key: string): string[] {
  if (typeof translation === 'string' || typeof english === 'string')
    return fixedParts(`${translation}`) === fixedParts(`${english}`) ? [] : [`${key}: ${translation} | ${english}`];
  const shorter = Array.isArray(english) && Object.keys(translation).length !== english.length;
  const below = Object.keys(translation).flatMap((name) =>
    faults(translation[name]!, english[name]!, `${key}.${name}`),
  );
  return shorter ? [`${key}: should have ${english.length} elements`, ...below] : below;
}

const translations = Object.keys(languageNames).filter((code) => code !== 'en');

test.each(translations)('%s preserves the tokens, tags and spacing of the English texts', async (code) => {
  const { texts }: { texts: Table } = await import(`./${code}/index.ts`);
  expect(faults(texts, en as object as Table, code)).toEqual([]);
});
