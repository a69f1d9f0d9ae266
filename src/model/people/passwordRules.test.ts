import { expect, it } from 'vitest';
import { passwordRules } from './passwordRules';

const broken = (password: string, settings: Parameters<typeof passwordRules>[1]) =>
  passwordRules(password, settings)
    .filter(({ isMet }) => !isMet)
    .map(({ name }) => name);

it('counts capitals, digits and symbols as the service does', () => {
  const one = { minimumCapitalCharacters: 1, minimumNumericCharacters: 1, minimumSymbols: 2 };
  expect(broken('', one)).toEqual(['uppercase-limit', 'number-limit', 'symbol-limit']);
  expect(broken('Caf\u00e9 7', one)).toEqual([]);
  expect(broken('\u00c9cole 7', one)).toEqual(['uppercase-limit']);
  expect(broken('A7\u{1f511}', one)).toEqual([]);
});

it.each([
  [{ minimumPasswordLength: 8 }, 'Be at least 8 character(s)', [7], [8, 200]],
  [{ maximumPasswordLength: 20 }, 'Be under 20 character(s)', [21], [0, 20]],
  [
    { minimumPasswordLength: 8, maximumPasswordLength: 20 },
    'Be at least 8 character(s) but under 20 character(s) in length',
    [7, 21],
    [8, 20],
  ],
])('limits the length by %j', (settings, text, bad, good) => {
  const length = (size: number) => passwordRules('a'.repeat(size), settings)[0]!;
  expect(length(8).text).toBe(text);
  expect(bad.map((size) => length(size).isMet)).not.toContain(true);
  expect(good.map((size) => length(size).isMet)).not.toContain(false);
});

it('omits rules that the portal does not set', () => {
  expect(passwordRules('', { minimumSymbols: 0, minimumPasswordLength: 0 })).toEqual([]);
});
