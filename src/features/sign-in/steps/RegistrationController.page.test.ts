import { html } from 'lit-html';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { QueryString } from '#app/launch/QueryString';
import { vent } from '#base/bus';
import { Presenter } from '#view/Presenter';
import { RegistrationController } from './RegistrationController';
import { type StepPageName, stepPages } from './stepPages';

const pages = { ...stepPages };
let controller: RegistrationController;
/** Records which pages were shown and destroyed. */
let log: string[];

const pageNamed = (name: StepPageName) =>
  class extends Presenter {
    protected template = () => html`${name} ${JSON.stringify(this.options)}`;
    protected override onDestroy = () => void log.push(`end of ${name}`);
  };
const shown = () => document.querySelector('main')!.textContent;
const loaded = () => new Promise((done) => setTimeout(done));

beforeEach(() => {
  log = [];
  document.body.innerHTML = '<main id="loginpage-register"></main>';
  for (const name of Object.keys(pages) as StepPageName[])
    Object.assign(stepPages, { [name]: async () => pageNamed(name) });
  controller = new RegistrationController();
  vent.on('login:change:page', (page) => log.push(page), controller);
});

afterEach(() => {
  controller.destroy();
  Object.assign(stepPages, pages);
  QueryString.list = {};
  document.body.replaceChildren();
});

it.each([
  [
    () => vent.pub('begin:registration', { emailAddress: 'a@b.example' }),
    'registration {"emailAddress":"a@b.example"}',
  ],
  [() => vent.pub('querystring:registration', '1'), 'registration {"isFromLink":true}'],
  [() => vent.pub('querystring:registration', 'K'), 'registration {"invitationKey":"K","isFromLink":true}'],
  [() => vent.pub('querystring:invitationkey', 'K'), 'registration {"invitationKey":"K","isFromLink":true}'],
])('opens the form for %s', async (enter, page) => {
  enter();
  await loaded();
  expect([shown(), log]).toEqual([page, ['loginpage-register']]);
});

it('shows only the most recently requested page', async () => {
  vent.pub('begin:registration');
  await loaded();
  vent.pub('querystring:invitationkey', 'K-1');
  vent.pub('begin:registration', { emailAddress: 'a@b.example' });
  await loaded();
  expect(shown()).toBe('registration {"emailAddress":"a@b.example"}');
  controller.destroy();
  expect(log.filter((entry) => entry.startsWith('end'))).toEqual(['end of registration', 'end of registration']);
  expect(shown()).toBe('');
});

it('destroys a page when the user leaves it, and discards the invitation key', async () => {
  QueryString.list = { ik: 'K-1' };
  vent.pub('begin:registration');
  await loaded();
  vent.pub('return:to:login');
  expect([shown(), log.at(-1), QueryString.list]).toEqual(['', 'end of registration', {}]);
});

it('sends the activation email again once the page that does so has loaded', async () => {
  const sendAgain = vi.fn();
  stepPages.confirmation = async () =>
    class extends pageNamed('confirmation') {
      protected override onMount = () => vent.on('resend:registration:click', sendAgain, controller);
    };
  vent.pub('begin:registration:confirmation', undefined, 'a@b.example');
  vent.pub('resend:registration:click');
  await loaded();
  expect(sendAgain).toHaveBeenCalledOnce();
  vent.pub('resend:registration:click');
  expect(sendAgain).toHaveBeenCalledTimes(2);
});

it('handles a password reset link only once', () => {
  QueryString.list = { fp: 'T-1', sp: 'T-2' };
  vent.pub('querystring:forgotpassword', 'T-1');
  expect(QueryString.list).toEqual({ sp: 'T-2' });
  vent.pub('querystring:setpassword', 'T-2');
  expect(QueryString.list).toEqual({});
});

it('returns to sign-in when a page fails to load', async () => {
  stepPages.registration = () => Promise.reject(new Error('offline'));
  const heard = vi.fn();
  vent.on('return:to:login', heard, controller);
  vent.pub('begin:registration');
  await loaded();
  expect(heard).toHaveBeenCalledOnce();
});
