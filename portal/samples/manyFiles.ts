/*
 * Builds a thread of two sample messages, a message and its answer, whose attachments exercise
 * file lists. The entries are plain arrival records: the second takes its link to the first from
 * `answerTo` and that message's key, so the key must stay the same in both places. The figures
 * agree across the files: 48 and 12 barrels make the 60 in the statement, and 14400 and 7200 make
 * 21,600.
 */
import { makeFile } from '../bytes/makeFile.ts';
import { type Arrival, answerTo } from '../vault/arrival.ts';
import { bruno, petra } from './cast.ts';
import { ago } from './time.ts';

/**
 * Puts the shared heading row before the given rows, so `Breakage.csv` has two lines:
 * `Item,Amount` and `Bottles,84`.
 */
const table = (name: string, ...rows: string[]) => makeFile(name, ['Item,Amount', ...rows]);

/** A thread for attachment lists: five files in one message, and a document and two files of one name in the other. */
export const manyFiles = (): Arrival[] => [
  {
    key: 'stocktaking',
    from: bruno,
    to: [petra],
    date: ago(33, '15:10'),
    subject: 'Stocktaking in both barns',
    body: '<p>Petra, one count for each barn, and the statement that you have to sign.</p><p>Bruno</p>',
    files: [
      table('Count.csv', 'Barrels,48', 'Crates,310'),
      table('Count.csv', 'Barrels,12', 'Crates,95'),
      { ...makeFile('Stock statement.pdf', ['60 barrels and 405 crates were counted.']), type: 'ESignature' },
    ],
    acts: { [petra]: ['read', 'sign'] },
  },
  {
    key: 'stocktaking-lists',
    ...answerTo('stocktaking'),
    from: petra,
    to: [bruno],
    date: ago(32, '09:40'),
    subject: 'Re: Stocktaking in both barns',
    body: '<p>Thank you, Bruno. Here is what the stock is worth, sort by sort.</p><p>Petra</p>',
    files: [
      makeFile('Value of the stock.pdf', ['Barrels 21,600', 'Crates 14,580']),
      table('Barrels.csv', 'Dry,14400', 'Medium,7200'),
      table('Crates.csv', 'Dry,9720', 'Perry,4860'),
      table('Breakage.csv', 'Bottles,84'),
      makeFile('Stock by month.png'),
    ],
    acts: { [bruno]: ['read'] },
  },
];
