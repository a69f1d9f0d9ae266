import { expect, it, vi } from 'vitest';
import { CircularProgress } from './CircularProgress';
import { imageLoader } from './imageLoader';

it('draws the arc clockwise from the top', () => {
  const element = document.createElement('div');
  CircularProgress(element, { percent: 25, lineColor: '#f00' });
  const context = element.querySelector('canvas')!.getContext('2d')!;
  const redAt = (x: number, y: number) => context.getImageData(x, y, 1, 1).data[0];
  expect(element.textContent).toBe('25%');
  expect([redAt(41, 9), redAt(41, 41), redAt(9, 9)]).toEqual([255, 0, 0]);
});

it.each([
  [document.createElement('canvas').toDataURL(), 'success'],
  ['data:image/png;base64,!', 'error'],
])('reports whether an image loads (%#)', async (url, expected) => {
  const outcomes: string[] = [];
  const request = { url, success: () => outcomes.push('success'), error: () => outcomes.push('error') };
  imageLoader.loadImage({ ...request, $img: [new Image()] });
  await imageLoader.loadImageOld(request);
  await vi.waitFor(() => expect(outcomes).toEqual([expected, expected]));
});
