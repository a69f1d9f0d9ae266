/*
 * Builds a single sample message with eleven attachments, from a very long PDF to files whose
 * content doesn't match their name. The attachments are kept in a module variable after the first
 * call, while the message around them is built anew on each call.
 */
import * as make from '../bytes/previewFiles.ts';
import type { Arrival, Enclosure } from '../vault/arrival.ts';
import { petra, yannick } from './cast.ts';
import { ago } from './time.ts';

/**
 * Used under a `.pdf` and a `.png` name, so that both extensions promise a format that the bytes
 * don't have.
 */
const neither = Buffer.from('This is neither a PDF nor a picture.');

/** Generated once, and kept over resets. */
let files: Enclosure[] | undefined;

/** One message with the files that are hard to preview. */
export function previews(): Arrival[] {
  // The generators run on the first call only. Later calls hand out the same array, so a change to
  // one of its entries would still be there after a reset.
  files ??= [
    { name: 'Logbook.pdf', data: make.numberedPages(500) },
    { name: 'Mixed pages.pdf', data: make.mixedPages() },
    { name: 'Japanese.pdf', data: make.japaneseText() },
    { name: 'Dingbats.pdf', data: make.dingbats() },
    { name: 'JPEG 2000.pdf', data: make.jpeg2000Scan() },
    { name: 'Filled form.pdf', data: make.filledForm() },
    { name: 'Locked.pdf', data: make.encrypted('anchor') },
    { name: 'Owner only.pdf', data: make.encrypted() },
    { name: 'Damaged.pdf', data: neither },
    { name: 'Damaged.png', data: neither },
    { name: 'Horizon.jpg', data: make.largeJpeg() },
  ];
  // Built on each call, so that the date counts from now although the files are old.
  return [
    {
      key: 'boatyard-archive',
      from: yannick,
      to: [petra],
      date: ago(60, '11:20'),
      subject: 'Everything from the boatyard archive',
      body: '<p>Petra, this is all that the old computer held. Some of it may not open.</p><p>Yannick</p>',
      files,
      acts: { [petra]: ['read'] },
    },
  ];
}
