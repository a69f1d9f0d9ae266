/*
 * Covers the docking window through a real subclass and a minimal one, then the check that decides
 * whether moving mail is offered. The window tests rely on the container that `beforeEach` puts
 * into an otherwise empty page; the last test sets up the global state that the check depends on
 * and resets the login, preference and query afterwards.
 */
import { html } from 'lit-html';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { portalLookup } from '#service/portal/portalLookup';
import { DockingWindow } from './DockingWindow';
import { MoveOfficeWindow, mayMoveMail } from './MoveOfficeWindow';

/**
 * Looked up on each call, because every test gets a new element.
 */
const container = () => document.getElementById('dockingWindowContainer')!;

beforeEach(() => {
  document.body.innerHTML = '<div id="dockingWindowContainer" hidden></div>';
});
afterEach(() => document.body.replaceChildren());

it.each([true, false])('stays open until Escape; docked: %s', async (docking) => {
  new MoveOfficeWindow({ docking }).show();
  expect([container().hidden, document.body.classList.contains('docking-window')]).toEqual([false, docking]);
  expect(container().textContent).toContain('Moving to');
  await userEvent.keyboard('{Escape}');
  // Escape must undo all of it: the container is hidden and emptied, and the body loses its class
  // even if it was docked.
  const isDocked = document.body.classList.contains('docking-window');
  expect([container().hidden, isDocked, container().childElementCount]).toEqual([true, false, 0]);
});

it('shows a header, a body and buttons, and reports its end', () => {
  const [onPressed, onClose] = [vi.fn(), vi.fn()];
  class Notice extends DockingWindow {
    protected body = () => html`<p>Two steps</p>`;
    protected override buttons = () => [{ label: 'Start', primary: true, onClick: onPressed }];
  }
  const notice = new Notice({ title: 'Tour', sub_title: 'New', hideCloseIcon: true, onClose });
  notice.show();
  // No label of a close button is among the words, as `hideCloseIcon` leaves it out. That also
  // makes "Start" the first button for the click below.
  expect(container().textContent.match(/\S+/g)).toEqual(['Tour', 'New', 'Two', 'steps', 'Start']);
  container().querySelector('button')!.click();
  notice.close();
  expect([onPressed.mock.calls.length, onClose.mock.calls.length, container().hidden]).toEqual([1, 1, true]);
});

// The move is expected only if the host name contains "partner" and the portal is a different one.
// "Partner" against the configured "partner" must count as the same portal despite the capital.
it.each([
  ['mx.partner.example', 'other', true],
  ['mx.partner.example', 'Partner', false],
  ['mx.example', 'other', false],
])('for mail host %s on portal %s, offers the move: %s', async (hostname, penCode, isOffered) => {
  Object.assign(globalThis, { PARTNER_MAIL_HOST: 'partner', PARTNER_PORTAL_CODE: 'partner' });
  App.isAuth = true;
  App.setPref({ penCode });
  QueryString.list = { email: 'a@b.example', redirect: 'payload' };
  // Answers at once with the row's host name, so no request is sent.
  vi.spyOn(portalLookup, 'publicGetEmailProvider').mockImplementation((_, done) => void done?.({ hostname }, {}));
  expect(await mayMoveMail()).toBe(isOffered);
  App.isAuth = false;
  App.removePreference('penCode');
  QueryString.list = {};
});
