/** These reverse the text after them: "Offer \u202efdp.exe" would read as "Offer exe.pdf". */
const overrides = /[\u202d\u202e]/g;
const anyOverride = /[\u202d\u202e]|\\u202[de]/i;

const withoutOverrides = (_key: string, value: unknown) =>
  typeof value === 'string' ? value.replace(overrides, '') : value;

/** Parses JSON whose texts other people wrote, and drops the characters that would make a name run backwards. */
export const parseJson = (text: string) => JSON.parse(text, anyOverride.test(text) ? withoutOverrides : undefined);
