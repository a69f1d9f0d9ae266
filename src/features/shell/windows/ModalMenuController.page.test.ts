/*
 * Drives the menu through the bus, as callers do, and checks the resulting dialog in a real
 * browser. `ask` opens a menu with one enabled and one disabled entry, and `calls` collects what
 * its callback receives. A new controller per test, destroyed afterwards, keeps listeners and open
 * menus from reaching the next one.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { vent } from '#base/bus';
import type { ModalMenuOptions } from './ModalMenu';
import { ModalMenuController } from './ModalMenuController';

let controller: ModalMenuController;
const calls: string[] = [];
const menu = () => document.querySelector<HTMLDialogElement>('.ModalMenu');

function ask(options: Partial<ModalMenuOptions> = {}): void {
  const buttonList = [
    { text: 'Reply', action: 'reply', icons: ['reply'] },
    { text: 'Forward', action: 'forward', classes: { disabled: true }, icons: ['print', 'tags'] },
  ];
  // Records whether the dialog is still there when the callback runs: "reply null" means that it
  // was already gone. `options` comes last, so a test can override the defaults.
  vent.pub('modalmenu:create', { buttonList, callback: (action) => calls.push(`${action} ${menu()}`), ...options });
}

beforeEach(() => {
  controller = new ModalMenuController();
  calls.length = 0;
});
afterEach(() => {
  vi.useRealTimers();
  controller.destroy();
});

it.each<[string, Partial<ModalMenuOptions>, string[], boolean]>([
  ['Reply', {}, ['reply null'], false],
  ['Close', {}, ['close null'], false],
  ['Forward', {}, [], true],
  ['Forward', { allowDisabledClick: true }, ['forward null'], false],
])('handles a click on %s (%o), calling back only after closing', async (text, options, answers, staysOpen) => {
  ask(options);
  const button = [...menu()!.querySelectorAll('button')].find((one) => one.textContent?.includes(text));
  button!.click();
  expect([calls, Boolean(menu())]).toEqual([answers, staysOpen]);
});

it('is replaced by the next menu, and closes on Escape without calling back', async () => {
  ask();
  ask({ type: 'print', title: 'Print' });
  expect(document.querySelectorAll('.ModalMenu').length).toBe(1);
  // The title becomes the accessible name but must not appear in the menu's text.
  expect([menu()!.classList.contains('ModalMenu-print'), menu()!.ariaLabel, menu()!.textContent]).toEqual([
    true,
    'Print',
    expect.not.stringContaining('Print'),
  ]);
  await userEvent.keyboard('{Escape}');
  expect([calls, menu()]).toEqual([[], null]);
});

it.each([
  ['at once, as by a double click', 0, 1, 1, true],
  ['later', 600, 1, 1, false],
  ['with a press that begins in the menu', 600, 500, 1, true],
  ['with a press that ends in the menu', 600, 1, 500, true],
])('without a close button, is left by a click beside it %s: %i ms, from %i to %i px', (_, ms, from, to, staysOpen) => {
  // Has to come before `ask`, as the menu notes its opening time when it is constructed.
  vi.useFakeTimers();
  ask({ hideCloseIcon: true });
  // The box spans 100 to 1000 px on both axes, so a point at 1 px is beside it and one at 500 px
  // is inside. Waiting 600 ms passes the settling time of 500 ms; 0 ms does not.
  menu()!.style.cssText = 'position: fixed; inset: 100px; margin: 0; inline-size: 900px; block-size: 900px';
  vi.advanceTimersByTime(ms);
  menu()!.dispatchEvent(new PointerEvent('pointerdown', { clientX: from, clientY: from }));
  menu()!.dispatchEvent(new MouseEvent('click', { clientX: to, clientY: to }));
  expect([calls, Boolean(menu())]).toEqual([[], staysOpen]);
});

it('joins icons with a plus sign', () => {
  ask();
  const entries = [...menu()!.querySelectorAll('[data-action]')].map((entry) => entry.textContent?.replace(/\s+/g, ''));
  // Reply has one icon and gets no plus. Forward has two, and as icons carry no text, only the
  // plus between them remains before the label.
  expect(entries).toEqual(['Reply', '+Forward']);
});
