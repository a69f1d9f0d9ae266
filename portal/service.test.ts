/*
 * Tests the service from outside, mostly over HTTP: the legacy API, the directory, compression,
 * and the control interface that makes the service misbehave on purpose. Many tests first post
 * rules or settings to `/control`, then send ordinary requests and compare the answers. Rules are
 * used up by matching requests, so the order and the number of requests within a test matter.
 * Settings last until `/control/reset`, which some tests call halfway to see the defaults return.
 */
import { runInNewContext } from 'node:vm';
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { Control } from './control';
import { readDialect, writeDialect } from './legacy';
import type { Call } from './routes';
import { useService } from './testing/testClient';

/**
 * `send` gives the raw response, for status, headers and text; `call` gives the parsed answer.
 */
const { send, call, signIn } = useService();
const api = '/svc/acme/api/v1';

describe('the legacy API', () => {
  // Sends a legacy command, named both in the query and in the header. The unquoted `new
  // Date(...)` means that the request isn't valid JSON. The result joins the HTTP status with the
  // parsed answer, so one assertion can cover both.
  const ask = async (token: string, command = 'getUnreadCount') => {
    const header = `{"command":"${command}","timestamp":new Date(1700000000000),"token":"${token}"}`;
    const headers = { 'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8' };
    const answer = await send('POST', `/svc/acme/services/api.aspx?${command}`, `{"header":${header},"data":{}}`, {
      headers,
    });
    return { status: answer.status, ...JSON.parse(await answer.text()) };
  };

  it('serves a valid session, and reports errors with HTTP status 200', async () => {
    expect(await ask(await signIn())).toMatchObject({ header: { command: 'getUnreadCount', errCode: 0 } });
    expect(await ask('none')).toMatchObject({ status: 200, header: { errCode: 1001010 } });
    // The rule's path includes the query, so it is aimed at this one command. Its code is given as
    // text and comes back as a number.
    await call('POST', '/control/rules', { path: '/svc/acme/services/api.aspx?getUnreadCount', errorCode: '1001009' });
    expect(await ask('none')).toMatchObject({ status: 200, header: { command: 'getUnreadCount', errCode: 1001009 } });
  });

  it('writes dates unquoted, and leaves strings that look like dates unchanged', () => {
    // The quotes within the text are escaped when written, and the date in it must survive as
    // plain text in both directions.
    const subject = 'Is "new Date(5)" a date?';
    const text = writeDialect({ date: new Date(-5), subject, none: undefined });
    expect(text).toBe('{"date":new Date(-5),"subject":"Is \\"new Date(5)\\" a date?"}');
    // A date is read back as its number of milliseconds, not as a `Date`, and the undefined
    // property was never written.
    expect(readDialect(text)).toEqual({ date: -5, subject });
  });
});

describe('the directory', () => {
  it('identifies administrators by their cookie', async () => {
    const { serviceGuid } = await call('GET', '/api/public/services/single?serviceCode=acme');
    const service = `/api/services/${serviceGuid}`;
    // Signs in as the given user and trades the session token for the directory's answer.
    const authenticate = async (username: string) =>
      send('POST', `${service}/authenticate`, { serviceGuid, token: await signIn(username) });
    // A valid session isn't enough: a user who is no administrator gets error 800.
    expect(await (await authenticate('professional@acme.example')).json()).toMatchObject({
      responseStatus: { errorCode: '800' },
    });

    const admitted = await authenticate('admin@acme.example');
    expect(await admitted.json()).toMatchObject({ userName: 'admin@acme.example' });
    // Keeps only the `name=value` part before the first semicolon, since the attributes after it
    // don't belong in a request.
    const headers = { Cookie: admitted.headers.get('Set-Cookie')!.split(';')[0]! };
    const emailAddress = 'bea@acme.example';
    // The same invitation without the cookie is refused, which shows that the cookie makes the
    // difference below.
    expect(await call('POST', `${service}/users/inviteuser`, { emailAddress })).toMatchObject({
      responseStatus: { errorCode: '800' },
    });
    await call('POST', `${service}/users/inviteuser`, { emailAddress }, { headers });
    const { serviceUserGuid } = await call('GET', `${service}/users/single?emailAddress=${emailAddress}`, undefined, {
      headers,
    });
    const group = { serviceUserGuid, serviceUserGroupType: 'Professional' };
    await call('PUT', `${service}/users/group`, group, { headers });
    // `toEqual` also fails on additional properties, so the answer holds exactly these three.
    expect(
      await call('GET', `${service}/users/single?serviceUserGuid=${serviceUserGuid}`, undefined, { headers }),
    ).toEqual({ ...group, emailAddress });
  });

  it('finds the portals that an address belongs to', async () => {
    const codes = async (emailAddress: string) =>
      (await call('GET', `/api/public/discovery?emailAddress=${emailAddress}`)).results.map(
        (portal: { serviceCode: string }) => portal.serviceCode,
      );
    // The capital letter shows that the case of an address doesn't matter. The next address
    // belongs to somebody who is only invited and is found as well.
    expect(await codes('Guest@acme.example')).toEqual(['acme', 'globex']);
    expect(await codes('new@harbour.example')).toEqual(['acme']);
    expect(await codes('nobody@harbour.example')).toEqual([]);
  });
});

// `null` is what `headers.get` returns for a header that isn't there, so the second row expects no
// encoding header at all.
it.each([
  ['gzip', 'gzip'],
  ['identity', null],
])('sends long texts to a client that accepts %s with the encoding %s', async (accepted, encoding) => {
  const headers = { 'Accept-Encoding': accepted };
  const answer = await send('GET', `${api}/public/service/settings`, undefined, { headers });
  expect(answer.headers.get('Content-Encoding')).toBe(encoding);
  expect(await answer.json()).toMatchObject({ serviceName: 'Acme Advisers' });
  const script = await send('GET', '/config/ssourl.js', undefined, { headers });
  expect(script.headers.get('Content-Encoding')).toBe(encoding);
  expect(await script.text()).toContain('var SSO_URL');
});

describe('the control interface', () => {
  it('applies rules to the next matching requests, and logs the requests', async () => {
    const path = `${api}/public/service/settings`;
    // The first rule takes two requests, with or without a query. The second never applies, as it
    // wants a POST. The third and fourth have no `times` and take one request each, so the fifth
    // request gets the normal answer.
    await call('POST', '/control/rules', [
      { path: `${api}/public/*`, errorCode: '50', message: 'Back soon.', times: 2 },
      { method: 'POST', path, status: 503 },
      { path, body: 'no JSON', status: 502 },
      { path, drop: true },
    ]);
    expect(await call('GET', path)).toEqual({ responseStatus: { errorCode: '50', message: 'Back soon.' } });
    expect((await send('GET', `${path}?{}`)).status).toBe(400);
    expect(await (await send('GET', path)).text()).toBe('no JSON');
    await expect(send('GET', path)).rejects.toThrow();
    expect(await call('GET', path)).toMatchObject({ serviceName: 'Acme Advisers' });

    const seen = await call('GET', '/control/requests');
    // The dropped request, fourth in the list, is logged with 200 although its client got no
    // answer. Requests to `/control` don't show up.
    expect(seen.map(({ status }: { status: number }) => status)).toEqual([400, 400, 502, 200, 200]);
  });

  it('lets `after` requests pass before a rule applies', async () => {
    const path = `${api}/public/service/settings`;
    // Each rule counts matching requests for itself, including those that another rule answers.
    // The first lets request 1 pass and takes 2 and 3; the second lets 1 to 4 pass and takes 5.
    await call('POST', '/control/rules', [
      { path, status: 503, after: 1, times: 2 },
      { path, status: 502, after: 4 },
    ]);
    const statuses = [];
    for (let i = 0; i < 6; i++) statuses.push((await send('GET', path)).status);
    expect(statuses).toEqual([200, 503, 503, 200, 502, 200]);
  });

  it('applies a rule to every n-th request, and repeats the random delays of a seed', () => {
    const delays = (seed: number) => {
      // Uses `Control` directly, so that the delays can be read from the rules without waiting for
      // them.
      const control = new Control(() => {});
      // Request 1 passes because of `after`, then every second one counts: 2 and 4 are delayed,
      // which uses up `times`, and 5 and 6 go through.
      const body = { path: '/', delay: 100, seed, after: 1, every: 2, times: 2 };
      control.routes['POST /rules']?.({ body } as Call);
      return Array.from({ length: 6 }, () => control.ruleFor('GET', '/', '')?.delay);
    };
    // A precision of -2 allows a difference of less than 50, so any delay between 0 and 100
    // matches.
    const [none, some] = [undefined, expect.closeTo(50, -2)];
    expect(delays(1)).toEqual([none, some, none, some, none, none]);
    expect(delays(1)).toEqual(delays(1));
    expect(delays(2)).not.toEqual(delays(1));
  });

  // The number is the count of invitation mails afterwards. `drop` cuts the connection before the
  // work, so no mail exists; the other two cut it after the mail has been written. The client sees
  // a failure in all three cases.
  it.each([
    ['drop', 0],
    ['dropAnswer', 1],
    ['cutAnswer', 1],
  ])('cuts the connection for `%s`, with the work done %i times', async (kind, mailCount) => {
    const path = `${api}/public/users/invite`;
    await call('POST', '/control/rules', { path, [kind]: true });
    await expect(call('POST', path, { emailAddress: 'nele@harbour.example' })).rejects.toThrow();
    expect(await call('GET', '/control/mails?to=nele@harbour.example')).toHaveLength(mailCount);
  });

  it('adds to the shipped deployment settings, from the environment and until the reset', async () => {
    // Runs the script in an empty context of its own, where its global variables become properties
    // of `globals`.
    const deployed = async () => {
      const globals = {};
      runInNewContext(await (await send('GET', '/config/ssourl.js')).text(), globals);
      return globals;
    };
    expect(await deployed()).toMatchObject({ OFFERED_FEATURES: [], DISCOVERY_LOCK: false });
    // The comma-separated text comes out as a list. The service picks it up without a restart.
    vi.stubEnv('OFFERED_FEATURES', 'google,box');
    // Registered before the assertions that follow, so the environment is restored even if one of
    // them fails.
    onTestFinished(() => void vi.unstubAllEnvs());
    await call('POST', '/control/deployment', { DISCOVERY_LOCK: true });
    expect(await deployed()).toMatchObject({ OFFERED_FEATURES: ['google', 'box'], DISCOVERY_LOCK: true, SSO_URL: '' });
    // Setting names become variable names in the script, and this one couldn't be one, so it is
    // refused with 400.
    expect((await send('POST', '/control/deployment', { 'A;alert(1)': 1 })).status).toBe(400);
    await call('POST', '/control/reset');
    expect(await deployed()).toMatchObject({ DISCOVERY_LOCK: false });
  });

  it('changes settings until the reset', async () => {
    const settings = () => call('GET', `${api}/public/service/settings`);
    // Changes are merged into nested objects: `minimumSymbols` is replaced while `enabled` stays.
    // A `null` removes the property, so `terms` is absent from the answer.
    const changes = { serviceName: 'Other', terms: null, passwordManagement: { minimumSymbols: 3 } };
    await call('POST', '/control/settings', { public: changes });
    const changed = await settings();
    expect(changed).toMatchObject({ serviceName: 'Other', passwordManagement: { minimumSymbols: 3, enabled: true } });
    expect(changed).not.toHaveProperty('terms');
    await call('POST', '/control/reset');
    expect(await settings()).toMatchObject({ serviceName: 'Acme Advisers', terms: { enabled: true } });
  });

  // An address without portals gives an empty result. The `empty` setting decides whether its
  // empty fields are written as `null` or left out; the count stays 0 either way.
  it.each([
    ['null', { results: null, responseStatus: null }],
    ['missing', {}],
  ])('writes empty lists and texts as %s', async (empty, written) => {
    await call('POST', '/control/settings', { empty });
    expect(await call('GET', '/api/public/discovery?emailAddress=nobody@harbour.example')).toEqual({
      count: 0,
      ...written,
    });
  });

  it('restores the sample people on reset', async () => {
    // Signs in for each call, so that the second one doesn't depend on a token from before the
    // reset.
    const join = async () =>
      call('POST', `${api}/user/aliases`, { emailAlias: 'second@acme.example' }, { token: await signIn() });
    expect(await join()).toEqual({});
    await call('POST', '/control/reset');
    expect(await join()).toEqual({});
  });
});
