import { afterEach, expect, it } from 'vitest';
import { type FieldRules, validator } from './validator';

afterEach(() => document.body.replaceChildren());

it.each([
  ['Ann <ann.smith+1@mail.x.org>', true],
  ['ann@x.o', false],
  ['ann@x', false],
  ['@x.org', false],
])('looks for an address in %s', (text, isFound) => {
  expect(validator.isEmail(text)).toBe(isFound);
});

it('shows the text of the first rule that fails', () => {
  document.body.innerHTML = '<input id="address">';
  const input = document.querySelector('input')!;
  const field: FieldRules = { id: '#address', validation: { required: 'Type an address', email: 'No address' } };
  const check = (value: string) => {
    input.value = value;
    return [validator.isValid(field), field.isValid, field.content];
  };
  expect(check('')).toEqual([false, false, 'Type an address']);
  expect(check(' ')).toEqual([false, false, 'No address']);
  expect(check('ann@x.org')[0]).toBe(true);
});
