import { diffIndices } from 'node-diff3';
import { comparableText, formOf } from './mergeTexts';

export interface Text {
  body?: string | undefined;
}

/** Each word with the one before it, since two people may write the same single words. */
function pairsOf(line: string): string[] {
  const words = line.match(/[\p{L}\p{M}\p{N}]+|\S/gu) ?? [];
  return words.map((word, index) => `${words[index - 1] ?? ''} ${word}`);
}

/** How many words differ between two texts. A formatting counts less than any word. */
function distance(one: string, other: string): number {
  if (formOf(one) === formOf(other)) return 0;
  const [lines, others] = [one, other].map((html) => comparableText(html).split('\n')) as [string[], string[]];
  const changes = diffIndices(lines, others).flatMap(({ buffer1Content, buffer2Content }) =>
    diffIndices(buffer1Content.flatMap(pairsOf), buffer2Content.flatMap(pairsOf)),
  );
  return changes.reduce((sum, { buffer1, buffer2 }) => sum + buffer1[1] + buffer2[1], 0.5);
}

/**
 * Finds out from which of several drafts, the latest first, the stored one has come. A save arrives whole or not at all, so
 * it is the one with the closest text, even if that was written on elsewhere since. Of two that are equally close, the older
 * one loses no words.
 */
export function closestDraft<T extends Text>(drafts: readonly T[], stored: Text): T {
  const distances = drafts.map(({ body = '' }) => distance(body, stored.body ?? ''));
  const { body = '' } = drafts[distances.lastIndexOf(Math.min(...distances))]!;
  return drafts.find((draft) => formOf(draft.body ?? '') === formOf(body))!;
}
