/*
 * Exercises sessions and accounts through HTTP-style calls, from sign-in and registration to
 * password reset and aliases. Tests that need an emailed token take it from the stored mail and
 * send it back, as a person following the link would. Refusals are compared by error code, so the
 * wording of messages can change freely.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { useService } from '../testing/testClient';

const { send, call, signIn, mailed } = useService();
const api = '/svc/acme/api/v1';
/**
 * Used with toMatchObject, which ignores further fields such as a message.
 */
const refusal = (errorCode: string) => ({ responseStatus: { errorCode } });

// Runs after failed tests too, so a faked clock cannot leak into the next test.
afterEach(() => void vi.useRealTimers());

describe('a session', () => {
  it('stays valid as long as it is used', async () => {
    // Fakes the date alone. Timers stay real, so requests that depend on them still complete.
    vi.useFakeTimers({ toFake: ['Date'] });
    const token = await signIn();
    const settings = (headers = {}) => call('GET', `${api}/user/settings?{}`, undefined, { token, headers });
    // Date.now() is already the faked time here, so successive calls add up.
    const pass = (minutes: number) => vi.setSystemTime(Date.now() + minutes * 60_000);

    pass(50);
    expect(await settings()).toMatchObject({ userGroup: { type: 'Professional' } });
    // Now 100 minutes after sign-in but 50 after the last request. The session is still alive only
    // if that request extended it.
    pass(50);
    expect(await settings({ 'x-vp-reset-session-expiry': 'false' })).toHaveProperty('emailAddress');
    // The request before this one asked not to extend the session. The last one that did is
    // therefore 50 + 15 = 65 minutes ago, and the session must be over.
    pass(15);
    expect(await settings()).toMatchObject(refusal('811'));
  });

  it('can be reopened with a "keep me logged in" key until the key is revoked', async () => {
    const token = await signIn();
    const key = await call('GET', `${api}/user/authenticationtoken?{}`, undefined, { token });
    await call('POST', `${api}/logout`, {}, { token });
    // Logging out ends the session but must leave the key intact, as the next step signs in with
    // it.
    expect(await call('GET', `${api}/service/settings`, undefined, { token })).toMatchObject(refusal('811'));

    const { sessionToken } = await call('POST', `${api}/authenticate`, key);
    // Needs the token of the reopened session, because the first one ended with the logout.
    await call('DELETE', `${api}/user/authenticationtoken`, key, { token: sessionToken });
    expect(await call('POST', `${api}/authenticate`, key)).toMatchObject(refusal('803'));
  });

  it('can be handed over once through a data token', async () => {
    const sessionToken = await signIn();
    const data = JSON.stringify({ SessionToken: sessionToken });
    const { token } = await call('POST', `${api}/data`, { data }, { token: sessionToken });
    expect(await call('GET', `${api}/data/${token}?token=${token}`)).toEqual({ data });
    // The first read used the token up, so a second one fails, even through the other route.
    expect(await call('GET', `${api}/authdata/${token}`)).toMatchObject(refusal('800'));
  });

  it.each([
    ['a missing password', 'professional@acme.example', '', '928'],
    ['a wrong password', 'professional@acme.example', 'Quorvel-2', '803'],
    ['an unknown address', 'nobody@acme.example', 'Quorvel-1', '920'],
    ['an unconfirmed registration', 'pending@harbour.example', 'Quorvel-1', '804'],
    ['an old password', 'salome@acme.example', 'Quorvel-1', '56'],
  ])('is refused for %s', async (_, username, password, errorCode) => {
    // Each row expects its own code, so a client can tell the reasons for a refusal apart.
    expect(await call('POST', `${api}/login`, { username, password })).toMatchObject(refusal(errorCode));
  });

  it('comes from the identity provider where a portal has single sign-on', async () => {
    const { serviceGuid, urls } = await call('GET', '/api/public/services/single?serviceCode=globex');
    // The mg parameter is there to show that the return address keeps its own query through the
    // redirects.
    const back = new URL('/globex/?mg=7', urls.IdProxy);
    const asked = await send('GET', `/idp/login?ServiceGuid=${serviceGuid}&Url=${encodeURIComponent(back.href)}`);
    expect(await asked.text()).toContain('ines@globex.example');

    const choose = async (emailAddress: string, address = back.href) => {
      // Sends the fields that the chooser form would send, without provider and reauth, which then
      // count as empty.
      const form = new URLSearchParams({ portal: 'globex', back: address, emailAddress });
      const headers = { 'Content-Type': 'application/x-www-form-urlencoded' };
      const answer = await send('POST', '/idp/login', `${form}`, { headers });
      // A refusal has no Location header. The placeholder is a valid URL with an empty query, so
      // the result then has no parameters instead of the constructor throwing.
      return new URL(answer.headers.get('Location') ?? 'none:').searchParams;
    };
    const admitted = await choose('ines@globex.example');
    expect(admitted.get('mg')).toBe('7');
    const token = admitted.get('t')!;
    const settings = await call('GET', '/svc/globex/api/v1/user/settings', undefined, { token });
    expect(settings).toMatchObject({ emailAddress: 'ines@globex.example' });
    // A session belongs to the portal that it was opened for, so another portal refuses the same
    // token.
    expect(await call('GET', `${api}/user/settings`, undefined, { token })).toMatchObject(refusal('811'));

    expect((await choose('stranger@globex.example')).get('Error')).toBe('520');
    // The return address is on another host, so the request is refused before a session is opened.
    expect((await choose('ines@globex.example', 'https://elsewhere.example/')).has('t')).toBe(false);
  });
});

describe('an account', () => {
  const person = { firstName: 'Nele', lastName: 'Neumond', password: 'Sailing-7', termsAccepted: true };
  // Fields in the argument override the defaults above, which is how a single test sends a weak
  // password.
  const register = (more: object) => call('POST', `${api}/public/users/registration`, { ...person, ...more });

  it('is created by a registration and confirmed with the emailed code', async () => {
    const emailAddress = 'nele@harbour.example';
    // The password is checked before the person is created, so this refusal leaves nothing behind
    // and the next call can use the same address.
    expect(await register({ emailAddress, password: 'sailing' })).toMatchObject(refusal('925'));
    expect(await register({ emailAddress })).toEqual({});
    expect(await register({ emailAddress })).toMatchObject(refusal('804'));

    // The first value is the name of the link's query parameter, which tells the kinds of mail
    // apart, and the second is its token.
    const [key, registrationConfirmationToken] = await mailed(emailAddress);
    expect(key).toBe('rc');
    const confirm = () => call('PUT', `${api}/public/users/registration`, { registrationConfirmationToken });
    const { sessionToken } = await confirm();
    const settings = await call('GET', `${api}/user/settings`, undefined, { token: sessionToken });
    expect(settings).toMatchObject({ emailAddress, firstName: 'Nele', userGroup: { type: 'Guest' } });
    // The ticket is gone after the first confirmation, so the token lookup fails with 800 before
    // the person's state is looked at.
    expect(await confirm()).toMatchObject(refusal('800'));
    expect(await signIn(emailAddress, person.password)).toBeTruthy();
  });

  it('is active immediately with an invitation and the recipient code', async () => {
    const emailAddress = 'new@harbour.example';
    await call('POST', `${api}/public/users/invite`, { emailAddress });
    const [key, quickRegistrationKey] = await mailed(emailAddress);
    expect(key).toBe('ik');
    const invited = `${api}/public/users/quickregistration?quickRegistrationToken=${quickRegistrationKey}`;
    // The address arrives percent-encoded, with %40 for the @ sign.
    expect(await call('GET', invited)).toEqual({ emailAddress: 'new%40harbour.example' });

    // The recipient code is checked before the invitation is consumed, so the same key still works
    // in the next call.
    expect(await register({ emailAddress, quickRegistrationKey })).toMatchObject(refusal('47'));
    expect(await register({ emailAddress, quickRegistrationKey, craCode: '4711' })).toHaveProperty('sessionToken');
  });

  it('can have its password reset by email, which ends all its sessions', async () => {
    const emailAddress = 'guest@acme.example';
    // Opened before the reset, to show below that the reset ends it.
    const token = await signIn(emailAddress);
    await call('POST', `${api}/public/users/forgotpassword`, { emailAddress });
    const [key, forgotPasswordToken] = await mailed(emailAddress);
    expect(key).toBe('fp');
    await call('POST', `${api}/public/users/resetpassword`, { forgotPasswordToken, newPassword: 'Sailing-7' });
    expect(await call('GET', `${api}/user/settings`, undefined, { token })).toMatchObject(refusal('811'));
    // The default password of signIn no longer works for this account, so no token comes back.
    expect(await signIn(emailAddress)).toBeUndefined();
    expect(await signIn(emailAddress, 'Sailing-7')).toBeTruthy();
  });

  it('merges in the account and messages of an alias, and can make the alias the main address', async () => {
    const emailAlias = 'guest@acme.example';
    const token = await signIn();
    const subject = 'Only for the guest';
    // Sent while the alias is still an account of its own, so finding it in the inbox at the end
    // proves that the merge took the messages along.
    await call('POST', '/control/messages', { from: 'wanda@acme.example', to: emailAlias, subject, body: '' });
    await call('POST', `${api}/user/aliases`, { emailAlias }, { token });
    const [key, confirmationToken] = await mailed(emailAlias);
    expect(key).toBe('ic');
    // Looking at the pending alias does not use up the token, which is needed again for the
    // confirmation.
    expect(await call('GET', `${api}/user/aliases/confirm/${confirmationToken}?{}`)).toEqual({
      masterEmailAddress: 'professional@acme.example',
      aliasEmailAddress: emailAlias,
      isPasswordRequired: true,
    });
    const confirm = (password: string) => call('POST', `${api}/user/aliases/confirm`, { confirmationToken, password });
    // A wrong password must leave the token valid, because the next line succeeds with the same
    // one.
    expect(await confirm('wrong')).toMatchObject(refusal('803'));
    expect(await confirm('Quorvel-1')).toEqual({});

    const promote = (oldPassword: string) =>
      call('PUT', `${api}/user/aliases`, { emailAlias, oldPassword, newPassword: 'Sailing-7' }, { token });
    expect(await promote('wrong')).toMatchObject(refusal('800'));
    expect(await promote('Quorvel-1')).toEqual({});
    const settings = await call('GET', `${api}/user/settings`, undefined, { token });
    // The alias is now the main address, but the name is still that of the account it was merged
    // into, and the session opened before the change still works.
    expect(settings).toMatchObject({ emailAddress: emailAlias, firstName: 'Petra' });
    const inbox = `${api}/messages/search?pageSize=100&filter={types:Inbox}`;
    const { results } = await call('GET', inbox, undefined, { token });
    expect(results).toContainEqual(expect.objectContaining({ subject }));
    expect(results).toContainEqual(expect.objectContaining({ subject: 'Salary for next year' }));
  });
});
