import { type ListItem, type ListRow, rowKey } from './ListItem';

interface Block<Item extends ListItem> {
  key: string;
  rows: Array<ListRow<Item>>;
}

/**
 * Splits a long list into blocks of about 16 rows that are rendered and laid out independently. Blocks start at
 * headings and at rows chosen by a checksum of their key, so adding or removing a row affects only its own block.
 */
export function inBlocks<Item extends ListItem>(rows: ReadonlyArray<ListRow<Item>>): Array<Block<Item>> {
  const blocks: Array<Block<Item>> = [];
  for (const row of rows) {
    const key = rowKey(row);
    const isFirst = row.isHeading || (key !== '' && checksum(key) % 16 === 0);
    if (isFirst || blocks.length === 0) blocks.push({ key: isFirst ? key : '', rows: [] });
    blocks.at(-1)!.rows.push(row);
  }
  return blocks;
}

function checksum(key: string): number {
  let sum = 0;
  for (let place = 0; place < key.length; place++) sum += key.charCodeAt(place);
  return sum;
}
