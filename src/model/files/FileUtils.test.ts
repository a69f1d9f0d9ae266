/*
 * Pins down how FileUtils reads a file's extension from its name, picks type and icon by pattern,
 * decides on previews and swaps extensions.
 */
import { expect, it } from 'vitest';
import { FileUtils, fileUtils } from './FileUtils';

// Patterns match anywhere in the extension, so "xlsm" counts as Excel through "xls", but "tif"
// fails because the pattern wants "tiff". An icon does not imply a type: "mov" has the mp4 icon
// and stays Unknown.
it.each([
  ['report.final.PDF', 'PDF', 'PDF', 'file-icon-pdf'],
  ['a.docx', 'docx', 'Document', 'file-icon-doc'],
  ['a.xlsm', 'xlsm', 'Excel', 'file-icon-excel'],
  ['a.ppsx', 'ppsx', 'Power Point', 'file-icon-ppt'],
  ['a.JPEG', 'JPEG', 'Image', 'file-icon-image'],
  ['a.tif', 'tif', 'Unknown', 'file-icon-unknown'],
  ['a.7z', '7z', 'Unknown', 'file-icon-unknown'],
  ['a.mov', 'mov', 'Unknown', 'file-icon-mp4'],
  ['a.rar', 'rar', 'Compressed', 'file-icon-rar'],
  ['readme', 'unknown', 'Unknown', 'file-icon-unknown'],
  [undefined, 'unknown', 'Unknown', 'file-icon-unknown'],
])('detects the type of %s', (fileName, extention, type, icon) => {
  expect(new FileUtils({ fileName })).toMatchObject({ fileName, extention, type, isImage: type === 'Image' });
  expect(fileUtils.getFileIcon(extention)).toBe(icon);
});

// The spreadsheet type needs its own check ahead of the patterns: the "pps" in "google-apps" would
// otherwise give it the Power Point icon.
it.each([
  ['application/vnd.google-apps.spreadsheet', 'file-icon-excel'],
  ['application/msword', 'file-icon-doc'],
  ['image/png', 'file-icon-image'],
])('finds an icon for the type %s', (type, icon) => {
  expect(fileUtils.getMimeFileIcon(type)).toBe(icon);
});

it('decides preview support by fileExt, falling back to the original extension', () => {
  // `fileExt` wins over the original extension, and its case does not matter.
  expect(fileUtils.supportsPreview({ fileExt: 'PNG', originalFileExtension: 'zip' })).toBe(true);
  expect(fileUtils.supportsPreview({ originalFileExtension: 'docx' })).toBe(true);
  expect(fileUtils.supportsPreview({ originalFileExtension: 'txt' })).toBe(false);
  expect(fileUtils.supportsPreview({})).toBe(false);
});

// The cut starts at the last dot, so "report.final.docx" keeps "report.final".
it('replaces only the last extension, and keeps a name that has none', () => {
  const names = ['report.final.docx', 'README'].map((name) => new FileUtils().changeFileExtension(name, 'pdf'));
  expect(names).toEqual(['report.final.pdf', 'README.pdf']);
});
