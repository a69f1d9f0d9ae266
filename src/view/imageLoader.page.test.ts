import { expect, it } from 'vitest';
import { imageLoader } from './imageLoader';

it.each([
  ['data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg"/>', 'shown'],
  ['data:image/svg+xml,<svg', 'failed'],
])('tells whether %s can be loaded', async (url, outcome) => {
  const told = await new Promise((tell) =>
    imageLoader.loadImage({ image: new Image(), url, success: () => tell('shown'), error: () => tell('failed') }),
  );
  expect(told).toBe(outcome);
});
