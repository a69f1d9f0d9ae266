/*
 * Runs the sign-up form against stubbed responses and checks its step, its problem text, the
 * requests it makes and the events it publishes. A test first adjusts `answers`, which maps path
 * endings to responses, then calls `open`, and waits with `settled` where a response matters.
 * Requests collect in `asked`, events and popup titles in `heard`. The setup and teardown renew
 * this state, along with the portal data and query that the form shares with the rest of the app.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { Service } from '#app/portal/Service';
import { type EventName, vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { Discovery } from '#service/portal/Discovery';
import type { PortalRecord } from '#service/portal/PortalRecord';
import { json, stubFetch } from '#service/testing/stubFetch';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { SignUp, type SignUpOptions } from './SignUp';

const portal: PortalRecord = { serviceGuid: 'A1', serviceCode: 'acme', serviceName: 'Acme', urls: {} };
/**
 * The refusal travels in the body's `responseStatus`, and its message `No.` is what tests look for
 * when the form passes on the service's own words.
 */
const refusal = (errorCode: string) => json({ responseStatus: { errorCode, message: 'No.' } }, 400);
const fields = {
  emailAddress: 'nele@harbour.example',
  firstName: 'Nele',
  lastName: 'Neu',
  password: 'one',
  repeated: 'one',
  company: '',
  isAgreed: true,
};

/**
 * Holds watched events as arrays of name and values, and popups as bare titles, in the order they
 * occur. Tests compare the whole list, so an unexpected event fails them too. The array is also
 * the owner passed to `vent.on`, which is why the teardown empties it instead of replacing it.
 */
const heard: unknown[] = [];
const watched: EventName[] = [
  'login:set:address',
  'return:to:login',
  'auth:resume',
  'auth:sso:user:check',
  'begin:registration:confirmation',
  'login:redirect:registrationconfirm',
];
let answers: Record<string, () => Response | Promise<Response>>;
let asked: Request[];
let signUp: SignUp;

/**
 * `start` runs at once, so a request that it makes without waiting is already in `asked` when this
 * returns.
 */
const open = (options: SignUpOptions = {}) => {
  signUp = new SignUp(
    options,
    () => {},
    () => {},
  );
  signUp.start();
  return signUp;
};
/**
 * Replaces the whole permissions manager with an object that has just this flag.
 */
const isConsumerMode = (value: boolean) => Object.assign(App, { portalPermissionsManager: { isConsumerMode: value } });
/** Waits for pending responses. */
const settled = () => new Promise((done) => setTimeout(done, 5));

beforeEach(() => {
  Object.assign(MessagingAPI, { ssoUrl: 'https://directory.example', vpsUrl: 'https://portal.example' });
  MessagingAPI.apiVersion = '/v1';
  // the directory writes the same guid in several ways
  Discovery.discoveryData = { ...portal, serviceGuid: 'a-1' };
  QueryString.list = {};
  isConsumerMode(false);
  // By default the lookup finds this very portal, `A1`, which must match the `a-1` above. A form
  // with an address therefore moves on to `method` unless a test changes the answer.
  answers = { '/discovery': () => json({ count: 1, results: [portal] }) };
  asked = stubFetch(({ url }) => {
    // The leading slash in the keys matters: `/quickregistration` doesn't end with
    // `/registration`, so the two can be answered separately. A path without an entry gets `{}`,
    // which has no `responseStatus` and so passes for success.
    const name = Object.keys(answers).find((end) => new URL(url).pathname.endsWith(end));
    return name ? answers[name]!() : json({});
  });
  for (const name of watched) vent.on(name, (...values: unknown[]) => heard.push([name, ...values]), heard);
  for (const name of ['alert:event', 'confirm:event'] as const)
    vent.on(name, ({ title }: { title?: string }) => heard.push(title), heard);
});

afterEach(() => {
  signUp.destroy();
  vent.destroy(heard);
  heard.length = 0;
  Discovery.discoveryData = undefined;
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const unknownAddress = 'We have no record of this email address';

// Each row gives the lookup's answer, whether the portal is open to anybody, the expected step
// with its provider ids, and the expected notices. `GOOGLE` comes out as `google`, while `Other`
// keeps its spelling. The guid `2` differs from the portal's, which leads to `details` instead of
// `method`. The last two rows both find nobody, and only the closed portal warns.
it.each([
  [
    'offers the accounts that the portal knows',
    { count: 1, results: [{ ...portal, authenticators: [{ name: 'GOOGLE' }, { name: 'Other' }] }] },
    false,
    ['method', ['google', 'Other']],
    [],
  ],
  ['asks for a password where there are none', { count: 1, results: [portal] }, false, ['method', []], []],
  [
    'asks members of other portals for their details',
    { count: 1, results: [{ ...portal, serviceGuid: '2' }] },
    false,
    ['details', []],
    [],
  ],
  ['warns those whom nobody has invited', { count: 0, results: [] }, false, ['details', []], [unknownAddress]],
  ['lets anybody into an open portal', { count: 0, results: null }, true, ['details', []], []],
])('%s', async (_, answer, isOpen, offer, notices) => {
  isConsumerMode(isOpen);
  answers['/discovery'] = () => json(answer);
  open({ emailAddress: 'nele@harbour.example' });
  await settled();
  expect([signUp.step, signUp.providers.map(({ id }) => id)]).toEqual(offer);
  expect(heard).toEqual(notices);
});

it('ignores the lookup response after the address changed or the lookup was cancelled', async () => {
  open({ emailAddress: 'nele@harbour.example' });
  // The lookup is still pending here. If its response counted, the step would become `method`,
  // since the default answer names this portal; the same goes for the cancelled one below.
  signUp.changeAddress('nele@harbour.exampl');
  await settled();
  expect(signUp.step).toBe('address');
  signUp.next();
  vent.pub('cancel:login:xhr');
  await settled();
  expect(signUp.step).toBe('address');
});

it('redirects when the portal uses corporate single sign-on', async () => {
  const check = vi.spyOn(Discovery, 'idProxyCheck').mockReturnValue(true);
  open({ emailAddress: 'nele@harbour.example' });
  await settled();
  expect(check).toHaveBeenCalledExactlyOnceWith(Discovery.discoveryData);
  // No request at all: the single sign-on check comes before the lookup.
  expect(asked).toEqual([]);
});

it('refers a user without an address to their invitation, unless opened by link or registration is open', () => {
  open();
  open({ isFromLink: true });
  isConsumerMode(true);
  open();
  // Three forms but one notice, which belongs to the first. The second is opened by link, and the
  // third in consumer mode.
  expect(heard).toEqual(['Check your messages']);
});

it('uses the address and key of an invitation', async () => {
  // The service sends the address percent-encoded, and the form has to decode `%40` to `@`.
  answers['/quickregistration'] = () => json({ emailAddress: 'nele%40harbour.example' });
  answers['/registration'] = () => refusal('1');
  open({ invitationKey: 'K-1', isFromLink: true });
  await settled();
  expect(signUp).toMatchObject({ emailAddress: 'nele@harbour.example', isAddressGiven: true, step: 'method' });
  signUp.register(fields);
  // The last request is read without waiting, so `register` must send it synchronously.
  expect(await asked.at(-1)!.json()).toMatchObject({ quickRegistrationKey: 'K-1' });
});

it('leaves the form once the service has refused the invitation, but keeps one that could not be checked', async () => {
  QueryString.list = { ik: 'K-1' };
  answers['/quickregistration'] = () => Promise.reject(new TypeError());
  answers['/registration'] = () => refusal('1');
  open({ invitationKey: 'K-1', isFromLink: true });
  await settled();
  // No event means that the form stays open, with the connection problem shown in it. The key is
  // kept too, as the registration below still sends it.
  expect([heard, signUp.problem?.text]).toEqual([[], Locale.InternetConnectionCheck.discovery]);
  signUp.register(fields);
  expect(await asked.at(-1)!.json()).toMatchObject({ quickRegistrationKey: 'K-1' });
  // The teardown reaches only the form that `signUp` holds last, so this one is destroyed before
  // `open` replaces it.
  signUp.destroy();

  answers['/quickregistration'] = () => refusal('800');
  open({ invitationKey: 'K-1', isFromLink: true });
  await settled();
  expect(heard).toEqual([['return:to:login'], ['auth:resume', { errorCode: '800', message: 'No.' }]]);
});

it('uses the address from a link and locks it', async () => {
  QueryString.list = { e: 'anna@example.com' };
  open({ isFromLink: true });
  expect(signUp).toMatchObject({ emailAddress: 'anna@example.com', isAddressGiven: true });
  expect(new URL(asked[0]!.url).searchParams.get('emailAddress')).toBe('anna@example.com');
});

// Each row gives the error code, the events in their exact order, and the problem text. The first
// two codes lead away from the form and leave no problem. For `907` the address is set before the
// return to the login, and the single sign-on check comes last. The others keep the user in the
// form: `801` shows the service's message, `0` the text about the connection.
it.each([
  ['804', [['login:redirect:registrationconfirm', fields.emailAddress]], undefined],
  [
    '907',
    [['login:set:address', fields.emailAddress], ['return:to:login'], ['auth:sso:user:check', fields.emailAddress]],
    undefined,
  ],
  ['801', [], 'No.'],
  ['0', [], Locale.InternetConnectionCheck.discovery],
])('handles error %s', async (code, events, problem) => {
  answers['/registration'] = () => refusal(code);
  open({ isFromLink: true }).register(fields);
  await settled();
  expect(heard).toEqual(events);
  expect(signUp.problem?.text).toBe(problem);
});

it('registers only once, then asks for the activation code', async () => {
  open({ isFromLink: true }).register(fields);
  signUp.register(fields);
  await settled();
  // Opened by link without an address, the form makes no lookup, so the one request is the
  // registration. The second call, made while the first is pending, adds none.
  expect(asked).toHaveLength(1);
  expect(heard).toEqual([
    ['login:set:address', fields.emailAddress],
    ['begin:registration:confirmation', undefined, fields.emailAddress],
    'One more step',
  ]);
});

it('ignores the response after the form is destroyed', async () => {
  open({ isFromLink: true }).register(fields);
  // Without this call, the same steps would give the three entries expected in the test above.
  signUp.destroy();
  await settled();
  expect(heard).toEqual([]);
});

// In the first row acceptance is sent although the box is not ticked, as there is no link to any
// terms. In the last it is not sent although a link exists, because terms are disabled.
it.each([
  [{ enabled: true, termsLink: '' }, false, true],
  [{ enabled: true, termsLink: 'https://acme.example/terms' }, true, true],
  [{ enabled: false, termsLink: 'https://acme.example/terms' }, false, false],
])('with terms %j and checkbox %s, sends acceptance %s', async (terms, isAgreed, termsAccepted) => {
  Service.setData('public_settings', { terms });
  open({ isFromLink: true }).register({ ...fields, isAgreed });
  expect(await asked[0]!.json()).toMatchObject({ termsAccepted });
  // The shared teardown doesn't touch `Service`, so the terms are cleared here.
  Service.setData('public_settings', {});
});
