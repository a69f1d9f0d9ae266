import { expect, test } from 'vitest';
import { trustedAccessPoint } from './adobeSign';

test.each([
  ['https%3A%2F%2Fapi.eu1.echosign.com%2F', 'https://api.eu1.echosign.com/'],
  ['https://api.eu1.adobesign.com?x=', 'https://api.eu1.adobesign.com/'],
  ['http://api.eu1.echosign.com/', undefined],
  ['https://notechosign.com/', undefined],
  ['https://api.na1.echosign.com.evil.example/', undefined],
  ['https://api.na1.echosign.com@evil.example/', undefined],
  ['', undefined],
])('the access point %s gives %s', (given, trusted) => {
  expect(trustedAccessPoint(given)).toBe(trusted);
});
