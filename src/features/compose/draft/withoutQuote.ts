import { diffIndices } from 'node-diff3';
import type { Html } from '#base/html/markup';
import { fragmentForPage } from '#base/html/striptags';
import { comparableText } from '#widgets/drafts/mergeTexts';

const wordsOf = (html: string): string[] => comparableText(html).match(/\n|\S+/g) ?? [];

/** The lines that were typed into a quote. */
function linesAddedTo(original: string, quote: string): string[] {
  const words = wordsOf(quote);
  return diffIndices(wordsOf(original), words)
    .flatMap(({ buffer2: [from, count] }) =>
      words
        .slice(from, from + count)
        .join(' ')
        .split('\n'),
    )
    .map((line) => line.trim())
    .filter(Boolean);
}

function paragraphOf(text: string): HTMLElement {
  const paragraph = document.createElement('p');
  paragraph.textContent = text;
  return paragraph;
}

/**
 * A body without the quote that was saved with it. What the user has typed into the quote stays in its place, as plain
 * text. That can't be told if the original quote is unknown.
 */
export function withoutQuote(body: string, original: Html | undefined): string {
  const text = document.createElement('div');
  text.append(fragmentForPage(body));
  // a line break typed into the quote may have split it
  const parts = [...text.querySelectorAll('.vp-quote:not(.vp-quote *)')];
  const quote = parts.map(({ outerHTML }) => outerHTML).join('');
  parts[0]?.before(...linesAddedTo(original ?? quote, quote).map(paragraphOf));
  for (const part of [...parts, ...text.querySelectorAll('.vp-extra')]) part.remove();
  return text.innerHTML;
}

const partsOf = (html: string): string[] => html.split(/\s*(?=<)|(?<=>)\s*/);

/**
 * A body without the words and tags of the signature in it. It compares whole pieces between tags: word by word, as in a
 * quote, an "attached" of the user's own would be taken for the signature's where that isn't in the text.
 */
export const withoutSignature = (body: string, signature = ''): string =>
  diffIndices(partsOf(signature), partsOf(body))
    .flatMap(({ buffer2Content }) => buffer2Content)
    .join(' ');
