import { makeDocx } from './docx.ts';
import { makePdf } from './pdf.ts';
import { makePng } from './png.ts';

/** A small bar chart, since most pictures in offices are. */
function makeChart(bars: number[]): Buffer {
  const [width, height, step] = [320, 200, 320 / bars.length];
  return makePng(width, height, (x, y) => {
    const isBar = x % step > step / 5 && height - y < (bars[Math.floor(x / step)]! / 100) * height;
    return isBar ? [47, 111, 122] : y % 40 === 0 ? [214, 218, 222] : [255, 255, 255];
  });
}

/** Makes a real file of the kind that its name tells, with these lines in it. */
export function makeFile(name: string, lines: string[] = [name]): { name: string; data: Buffer } {
  const dot = name.lastIndexOf('.');
  const title = name.slice(0, dot);
  const makers: Record<string, () => Buffer> = {
    pdf: () => makePdf(title, lines),
    docx: () => makeDocx(lines),
    png: () => makeChart([38, 52, 47, 66, 71, 58, 83, 90]),
  };
  const make = makers[name.slice(dot + 1).toLowerCase()];
  return { name, data: make?.() ?? Buffer.from(lines.join('\r\n')) };
}
