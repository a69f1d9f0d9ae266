import { expect, it } from 'vitest';
import { identityProviders } from './identityProviders';

it.each([
  ['{"google": "a@b.example", "Google": "c@d.example", "microsoft": false}', ['google']],
  ['{"office365": "a@b.example", "Company": "Ann"}', ['office365: a@b.example', 'Company: Ann']],
  ['not JSON', []],
  ['null', []],
  [undefined, []],
])('parses the identity providers in %s', (stored, expected) => {
  const shown = identityProviders(stored).map(({ kind, name, account }) => kind || `${name}: ${account}`);
  expect(shown).toEqual(expected);
});
