import { expect, it } from 'vitest';
import {
  convertToCssPosition,
  convertToPagePosition,
  getDefaultDocSize,
  getPlaceholderCssPosition,
  landscape,
  placeholderDimensions,
  portrait,
} from './geometry';

const { Signature, qrcode } = placeholderDimensions;
const at = (x: number, y: number) => ({ x, y });

it.each([
  ['outside the page', at(-5, 900), undefined, at(0, 762)],
  ['at the right edge', at(600, 10), undefined, at(442, 10)],
  ['while held inside', at(220, 110), at(20, 10), at(200, 100)],
])('places a box dropped %s', (_, pointer, grabbedAt, expected) => {
  expect(getPlaceholderCssPosition(pointer, Signature, portrait, grabbedAt)).toEqual(expected);
});

it('converts between page and display positions', () => {
  expect(convertToCssPosition(at(0, 20), qrcode, portrait)).toEqual(at(0, 687));
  expect(convertToPagePosition(at(99.5, 61.5), Signature, portrait)).toEqual(at(100, 700));
});

it('stores whole numbers on a page of fractional size, and the same ones after a round trip', () => {
  const a4 = { width: 595.28, height: 841.89 };
  const stored = convertToPagePosition(at(100, 62), Signature, a4);
  expect(stored).toEqual(at(100, 750));
  expect(convertToPagePosition(convertToCssPosition(stored, Signature, a4), Signature, a4)).toEqual(stored);
});

it('counts a square page as landscape', () => {
  expect([getDefaultDocSize(601, 600), getDefaultDocSize(600, 600)]).toEqual([portrait, landscape]);
});
