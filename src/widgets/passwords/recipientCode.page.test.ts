import { afterEach, expect, it } from 'vitest';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { readRecipientCode, recipientCodePrompt } from './recipientCode';

afterEach(() => document.body.replaceChildren());

it('asks for the code twice, and shows validation errors', () => {
  document.body.innerHTML = recipientCodePrompt(fillHtml('<b>New</b>'), '<Member ID>');
  expect(document.querySelector('.desc b')!.textContent).toBe('New');
  const [first, second] = document.querySelectorAll('input');
  expect(first!.labels![0]!.textContent).toBe('Enter <Member ID>:');
  const error = document.querySelector('.error')!;
  const type = (...codes: [string, string]) => {
    [first!.value, second!.value] = codes;
    return [readRecipientCode(), error.textContent, error.classList.contains('hide')];
  };
  const { PASS_EMPTY, PASS_MISMATCH } = Locale.ViewCompose.CRA;
  expect(type('12', '')).toEqual([undefined, PASS_EMPTY, false]);
  expect(type('12', '13')).toEqual([undefined, PASS_MISMATCH, false]);
  expect(type('12', '12')).toEqual(['12', '', true]);
});
