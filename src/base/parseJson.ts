import { forwardName, withoutOverrides } from './readingDirection';

const anyControl = /[\u202a-\u202e\u2066-\u2069]|\\u(?:202[a-e]|206[6-9])/i;

const forward = (key: string, value: unknown) => {
  if (typeof value !== 'string') return value;
  return /name$/i.test(key) ? forwardName(value) : withoutOverrides(value);
};

/** Parses JSON whose texts other people wrote, and drops the characters that would make a name run backwards. */
export const parseJson = (text: string) => JSON.parse(text, anyControl.test(text) ? forward : undefined);
