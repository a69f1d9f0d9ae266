import { afterEach, expect, it, vi } from 'vitest';
import { vent } from '#base/bus';
import { saveFile } from '#service/attachments/saveFile';
import { createCsvDownload, csvText } from './createCsvDownload';

vi.mock('#service/attachments/saveFile', () => ({ saveFile: vi.fn() }));

afterEach(() => vi.mocked(saveFile).mockClear());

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

it.each([
  [[[{ a: 1 }]], 'ExportData.csv', 'a\r\n"1"\r\n'],
  [['[{"a":1}]', 'My new list', true, true], 'My_new_list.csv', 'My new list\r\n\na\r\n"1"\r\n'],
] as Array<[Parameters<typeof createCsvDownload>, string, string]>)('saves %j as %s', async (args, name, text) => {
  createCsvDownload(...args);
  const [file, fileName] = vi.mocked(saveFile).mock.lastCall!;
  expect([fileName, await file.text()]).toEqual([name, text]);
});

it('shows an alert instead of saving an empty file', () => {
  const onAlert = vi.fn();
  vent.on('alert:event', onAlert);
  createCsvDownload([], undefined, false);
  expect([onAlert.mock.calls, vi.mocked(saveFile).mock.calls]).toEqual([[[{ text: 'Invalid data' }]], []]);
  vent.off('alert:event', onAlert);
});
