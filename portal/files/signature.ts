import { crc32, deflateSync } from 'node:zlib';
import type { Person } from '../accounts/people.ts';
import type { SignaturePictures } from '../vault/Vault.ts';

const width = 300;
const height = 100;
const baseline = 65;

/** A person's own pictures, or else ones drawn from their name. */
export function picturesOf(
  person: Pick<Person, 'firstName' | 'lastName' | 'signature' | 'initials'>,
): SignaturePictures {
  const { firstName, lastName, signature, initials } = person;
  return {
    signature: signature ?? drawSignature(`${firstName} ${lastName}`),
    initials: initials ?? drawSignature(`${firstName.slice(0, 1)} ${lastName.slice(0, 1)}`),
  };
}

/** A letter's height above the baseline in pixels; negative for descenders. */
function letterHeight(letter: string): number {
  if (/\p{Lu}/u.test(letter)) return 50;
  if (/[bdfhklt]/.test(letter)) return 40;
  return /[gjpqy]/.test(letter) ? -25 : 18;
}

/** Draws a name as a handwriting-like line, one loop per letter. Returns a PNG with a transparent background. */
function drawSignature(name: string): Buffer {
  // each PNG row starts with a filter byte (0, none); each pixel is a gray byte and an alpha byte
  const rows = Buffer.alloc(height * (1 + width * 2));
  const dot = (x: number, y: number) => {
    for (let row = Math.floor(y) - 2; row <= y + 2; row++)
      for (let column = Math.floor(x) - 2; column <= x + 2; column++) {
        if (row < 0 || row >= height || column < 0 || column >= width) continue;
        const alpha = Math.max(0, Math.min(1, 2 - Math.hypot(column - x, row - y))) * 255;
        const at = row * (1 + width * 2) + 1 + column * 2;
        rows[at] = 40;
        rows[at + 1] = Math.max(rows[at + 1]!, alpha);
      }
  };
  const step = Math.min(30, (width - 40) / Math.max(1, name.length));
  [...name].forEach((letter, i) => {
    for (let part = 0; part < 1 && letter !== ' '; part += 0.005) {
      const angle = part * 2 * Math.PI;
      dot(
        20 + (i + part) * step + Math.sin(angle) * step * 0.4,
        baseline - (letterHeight(letter) * (1 - Math.cos(angle))) / 2,
      );
    }
  });
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  header.set([8, 4], 8);
  const start = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  return Buffer.concat([start, chunk('IHDR', header), chunk('IDAT', deflateSync(rows)), chunk('IEND')]);
}

function chunk(type: string, data = Buffer.alloc(0)): Buffer {
  const length = Buffer.alloc(4);
  length.writeUInt32BE(data.length);
  const content = Buffer.concat([Buffer.from(type), data]);
  const sum = Buffer.alloc(4);
  sum.writeUInt32BE(crc32(content));
  return Buffer.concat([length, content, sum]);
}
