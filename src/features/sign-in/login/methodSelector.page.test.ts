/*
 * Renders the sign-in method menu in a real browser page and checks the order of its rows, the
 * callback each row triggers, and how focus and keys open and close it. `startMenus` runs once for
 * both tests, and each test draws into its own container, which the cleanup removes.
 */
import { render } from 'lit-html';
import { afterEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Locale } from '#locale/Locale';
import { startMenus } from '#view/menus/menus';
import { methodSelector } from './methodSelector';

startMenus();

const { CHOICE, LOGIN } = Locale.Login.USER_AUTH;
const methods = [
  { id: 'local', name: 'Acme' },
  { id: 'harbour', name: 'Harbour' },
  { id: 'google', name: 'Google' },
  { id: 'microsoft', name: 'Microsoft' },
];
const rows = () => [...document.querySelectorAll<HTMLElement>('.dropdown button')];
/**
 * The open state is read from the `active` class on the wrapper, not from whether the rows exist:
 * they are in the DOM even while the menu is closed.
 */
const isOpen = () => document.querySelector('.dropdown-button')!.classList.contains('active');

/** A fresh container, because the body has been used to render other templates. */
const newContainer = () => document.body.appendChild(document.createElement('main'));

afterEach(() => document.body.replaceChildren());

it('lists external accounts first and reports the chosen method', () => {
  const leaveFor = vi.fn();
  const switchTo = vi.fn();
  render(methodSelector({ methods, chosen: methods[0], leaveFor, switchTo }), newContainer());
  // Microsoft and Google rank 0 and 1. The local and Harbour methods share rank 3, so the stable
  // sort keeps their given order.
  expect(rows().map(({ textContent }) => textContent.trim())).toEqual(['Microsoft', 'Google', LOGIN, 'Harbour']);
  for (const row of rows()) row.click();
  // Four clicks give three calls, because the local row is already the chosen one and does
  // nothing.
  expect([leaveFor.mock.calls, switchTo.mock.calls]).toEqual([[[methods[3]], [methods[2]]], [[methods[1]]]]);
});

it('closes the menu when the user leaves it, and restores focus on Escape', async () => {
  render(methodSelector({ methods, chosen: undefined, leaveFor: vi.fn(), switchTo: vi.fn() }), newContainer());
  await userEvent.click(document.querySelector('button')!);
  rows()[0]!.focus();
  expect(isOpen()).toBe(true);
  await userEvent.keyboard('{Escape}');
  expect([isOpen(), document.activeElement?.textContent]).toEqual([false, CHOICE]);
  // Enter reopens the menu only because Escape put the focus back on its button.
  await userEvent.keyboard('{Enter}');
  expect(isOpen()).toBe(true);
  document.querySelector<HTMLElement>('.info-icon')!.focus();
  expect(isOpen()).toBe(false);
});
