import { render } from 'lit-html';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Service } from '#app/portal/Service';
import { PasswordPair } from './PasswordPair';

let pair: PasswordPair;
const one = <T extends HTMLElement>(selector: string) => document.querySelector<T>(selector)!;
const type = (id: string, text: string) => {
  one<HTMLInputElement>(id).value = text;
  one(id).dispatchEvent(new Event('input'));
};
const isOpen = () => !one('.password-structure').classList.contains('hide');
const marks = () => [...document.querySelectorAll('.field')].map(({ classList }) => [...classList].slice(1).join());

beforeEach(() => {
  vi.useFakeTimers();
  Service.setData('public_settings', { passwordManagement: { enabled: true, minimumNumericCharacters: 1 } });
  const redraw = () => render(pair.template(), document.body);
  pair = new PasswordPair({ ids: ['new', 'again'], labels: () => ['New', 'Again'], redraw });
  redraw();
});

afterEach(() => {
  render(undefined, document.body);
  vi.useRealTimers();
  Service.setData('public_settings', {});
});

it('shows the rules while the field has focus, and afterwards until they are met', () => {
  const leave = () => {
    one('#again').focus();
    vi.runAllTimers();
  };
  expect(isOpen()).toBe(false);
  one('#new').focus();
  expect(isOpen()).toBe(true);
  leave();
  expect(isOpen()).toBe(true);
  one('#new').focus();
  type('#new', 'a1');
  one('#again').focus();
  // the layout must not shift until the click has finished
  expect(isOpen()).toBe(true);
  vi.runAllTimers();
  expect(isOpen()).toBe(false);
});

it('marks valid fields, and clears both on request', () => {
  type('#new', 'a');
  expect([marks(), one('#new').getAttribute('aria-describedby')]).toEqual([['', ''], 'new-number-limit']);
  type('#new', 'a1');
  type('#again', 'a');
  expect(marks()).toEqual(['pass', '']);
  type('#again', 'a1');
  expect(marks()).toEqual(['pass', 'correct-match']);
  pair.clear();
  expect([one<HTMLInputElement>('#new').value, one<HTMLInputElement>('#again').value]).toEqual(['', '']);
  expect(marks()).toEqual(['', '']);
});

it('shows no rules if the portal sets none', () => {
  Service.setData('public_settings', { passwordManagement: { enabled: false, minimumNumericCharacters: 1 } });
  one('#new').focus();
  type('#new', 'a');
  expect([isOpen(), marks()]).toEqual([false, ['pass', '']]);
});
