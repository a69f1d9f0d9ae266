import { expect, it } from 'vitest';
import { redirectTarget } from './localSettings';

it.each([
  ['http://localhost:8080', 'https://app.example/acme/', true],
  ['http://localhost:8080', 'http://localhost:8080/acme/', false],
  ['http://localhost:8080', '/acme/', false],
  ['http://localhost:8080', undefined, false],
  ['http://localhost:9000', 'https://app.example/acme/', false],
])('sends a page of %s to %s: %s', (page, webAppUrl, isSent) => {
  expect(redirectTarget(new URL(page), webAppUrl)).toBe(isSent ? webAppUrl : undefined);
});
