import { expect, it } from 'vitest';
import { csvText } from './createCsvDownload';

it('writes a header and a line for each record, whatever the order of its fields', () => {
  const records = [
    { a: 1, b: 'x' },
    { b: 'y "z"', a: 2 },
    { b: null, c: 'lost' },
  ];
  expect(csvText(records)).toBe('a,b\r\n"1","x"\r\n"2","y ""z"""\r\n"",""\r\n');
  expect(csvText([{ a: { b: 1 } }], 'My data', false)).toBe('My data\r\n\n"{""b"":1}"\r\n');
});

it.each([
  ['=HYPERLINK("x")', `"'=HYPERLINK(""x"")"`],
  ['=1-1', `"'=1-1"`],
  ['@SUM(A1)', `"'@SUM(A1)"`],
  ['-1+cmd|x', `"'-1+cmd|x"`],
  ['\t=1', `"'\t=1"`],
  ['+49 (30) 123-45', '"+49 (30) 123-45"'],
  ['-12.5', '"-12.5"'],
  [-3, '"-3"'],
  ['ines@example.com', '"ines@example.com"'],
])('escapes %j so that a spreadsheet does not evaluate it', (value, cell) => {
  expect(csvText([{ value }], undefined, false)).toBe(`${cell}\r\n`);
});
