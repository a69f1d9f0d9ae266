/*
 * Checks how builds are ordered against exact and wildcard gates.
 */
import { expect, it } from 'vitest';
import { versionCompare } from './buildGates';

// Parts compare as numbers, so 6.9 is older than 6.80; "beta" counts as -1, below 0.
it.each([
  ['7.0', '7.0', 0],
  ['7.0.15.1', '7.0', 1],
  ['8.2.3.4', '7.0', 1],
  ['7.beta', '7.0', -1],
  ['6.80.99999.9', '6.80.*', 0],
  ['6.81.1.1', '6.80.*', 1],
  ['6.9.1.1', '6.80.*', -1],
  ['6.51.17003.2', '6.51.17003.1', 1],
  ['7.1.01.1', '7.1.1.1', 0],
  [undefined, '7.0', 1],
])('orders build %s against %s: %i', (build, gate, order) => {
  expect(versionCompare(build, gate)).toBe(order);
});
