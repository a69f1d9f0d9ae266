import { makeDocx } from './docx.ts';
import { makePdf } from './pdf.ts';
import { makePng } from './png.ts';

/** A small bar chart. `bars` are heights in percent. */
function makeChart(bars: number[]): Buffer {
  const [width, height, step] = [320, 200, 320 / bars.length];
  return makePng(width, height, (x, y) => {
    const isBar = x % step > step / 5 && height - y < (bars[Math.floor(x / step)]! / 100) * height;
    return isBar ? [47, 111, 122] : y % 40 === 0 ? [214, 218, 222] : [255, 255, 255];
  });
}

async function generate(name: string, lines: string[]): Promise<Buffer> {
  const dot = name.lastIndexOf('.');
  switch (name.slice(dot + 1).toLowerCase()) {
    case 'pdf':
      return makePdf(name.slice(0, dot), lines);
    case 'docx':
      return makeDocx(lines);
    case 'png':
      return makeChart([38, 52, 47, 66, 71, 58, 83, 90]);
    default:
      return Buffer.from(lines.join('\r\n'));
  }
}

/** Saves generating the samples again after every reset. */
const cache = new Map<string, Promise<Buffer>>();

/** A valid file of the type that its extension names, containing `lines`. */
export function makeFile(name: string, lines: string[] = [name]): { name: string; data: Promise<Buffer> } {
  const key = JSON.stringify([name, lines]);
  const data = cache.get(key) ?? generate(name, lines);
  cache.set(key, data);
  return { name, data };
}
