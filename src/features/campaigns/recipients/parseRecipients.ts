import { isEmail } from '#base/isEmail';
import { plainAddress } from '#base/plainAddress';

/** Blanks and quotes at the two ends of a piece. An apostrophe inside belongs to the address. */
const wrapping = /^[\s"'`]+|(?<![\s"'`])[\s"'`]+$/g;

/** The addresses of a file, in its order and with duplicates. Headings and rows with further columns are dropped. */
export const parseRecipients = (text: string): string[] =>
  text
    .split(/[\r\n;]/)
    .map((piece) => plainAddress(piece.replace(wrapping, '')))
    .filter(isEmail);
