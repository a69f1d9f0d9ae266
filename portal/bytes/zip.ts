import { crc32 } from 'node:zlib';

/** Packs files without compressing them. */
export function makeZip(files: Array<{ name: string; data: Buffer }>): Buffer {
  let offset = 0;
  const parts = files.map(({ name, data }) => {
    const fileName = Buffer.from(name);
    const facts = Buffer.alloc(26);
    facts.writeUInt16LE(20, 0);
    // Names are UTF-8.
    facts.writeUInt16LE(0x800, 2);
    // 1 January 1980, the first day that the format knows.
    facts.writeUInt16LE(0x21, 8);
    facts.writeUInt32LE(crc32(data), 10);
    facts.writeUInt32LE(data.length, 14);
    facts.writeUInt32LE(data.length, 18);
    facts.writeUInt16LE(fileName.length, 22);
    const place = Buffer.alloc(4);
    place.writeUInt32LE(offset);
    const file = Buffer.concat([Buffer.from('PK\x03\x04'), facts, fileName, data]);
    const entry = [Buffer.from('PK\x01\x02\x14\x00'), facts, Buffer.alloc(10), place, fileName];
    offset += file.length;
    return { file, entry: Buffer.concat(entry) };
  });
  const directory = Buffer.concat(parts.map(({ entry }) => entry));
  const end = Buffer.alloc(18);
  end.writeUInt16LE(files.length, 4);
  end.writeUInt16LE(files.length, 6);
  end.writeUInt32LE(directory.length, 8);
  end.writeUInt32LE(offset, 12);
  return Buffer.concat([...parts.map(({ file }) => file), directory, Buffer.from('PK\x05\x06'), end]);
}
