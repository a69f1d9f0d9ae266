import { expect, it } from 'vitest';
import { passwordSource } from './passwordPrompts';

it.each([
  ['disabled', '2468', undefined, 'none'],
  ['uniquePassword', '2468', undefined, 'known'],
  ['AccountPassword', 'secret', 'parent', 'known'],
  ['accountPassword', '', undefined, 'none'],
  ['AccountPassword', '', 'parent', 'accountPassword'],
  ['uniquePassword', '', undefined, 'newPin'],
  ['UniquePassword', '', 'parent', 'existingPin'],
] as const)('for %s, password "%s" and parent %s, the source is %s', (fyeoType, fyeoPassword, parentGuid, source) => {
  expect(passwordSource(fyeoType, { fyeoPassword, parentGuid })).toBe(source);
});
