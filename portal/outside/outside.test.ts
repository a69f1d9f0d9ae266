/*
 * Tests the simulated Google and Graph services by requests to the running service. A test usually
 * gets a bearer token from `connect`, prepares mails, events or rules through the `/control`
 * routes, and then compares what the routes under `/outside` answer. Both kinds of routes work on
 * the same mailbox, so what a control route puts in can be read through the provider's API, and
 * what the API writes can be read back through the control route.
 */
import { expect, it } from 'vitest';
import { useService } from '../testing/testClient';

const { send, call, signIn } = useService();
const professional = 'professional@acme.example';

/** Headers with an access token for the person's account, as the identity proxy issues it. */
async function connect(provider: 'Microsoft' | 'Google'): Promise<Record<string, string>> {
  // The person needs this provider before the connection is made, because the connect route
  // refuses a connector that does not belong to the user's own provider.
  await call('POST', '/control/people', { emailAddress: professional, provider });
  const path = `/svc/acme/api/v1/user/resources/${provider === 'Google' ? 'google' : 'outlook'}/connect`;
  const { access_token } = await call('POST', path, {}, { token: await signIn() });
  return { Authorization: `Bearer ${access_token}` };
}

it('takes four requests of a mailbox at once', async () => {
  const headers = await connect('Microsoft');
  // The delay keeps four requests open for a second, long enough for the fifth to come in while
  // they are still waiting.
  await call('POST', '/control/rules', { path: '/outside/graph/*', answerDelay: 1000, times: 4 });
  const read = () => send('GET', '/outside/graph/v1.0/me', undefined, { headers });
  const answers = await Promise.all([1, 2, 3, 4, 5].map(read));
  const refused = answers.filter(({ status }) => status === 429);
  // Comparing the whole list checks two things at once: exactly one of the five requests was
  // refused, and it was told to wait one second. The read that follows shows that the limit ends
  // with the open requests.
  expect(refused.map((answer) => answer.headers.get('Retry-After'))).toEqual(['1']);
  expect((await read()).status).toBe(200);
});

/** The statuses of the parts of a batch that reads the addresses. */
async function batch(api: string, addresses: string[], headers: Record<string, string>): Promise<number[]> {
  // Two addresses X and Y give `--b`, `GET X`, `--b`, `GET Y` and `--b--`. The blank line after a
  // boundary is needed because the parts have no headers of their own.
  const body = `${addresses.map((address) => `--b\n\nGET ${address}\n\n`).join('')}--b--`;
  const type = { 'Content-Type': 'multipart/mixed; boundary=b' };
  const answer = await send('POST', `/outside/google/batch/${api}`, body, { headers: { ...headers, ...type } });
  // The answer is multipart too, and its own status says nothing about the parts. The numbers are
  // therefore read from the status lines inside it, in their order: `HTTP/1.1 429` gives 429.
  return ((await answer.text()).match(/(?<=HTTP\/1.1 )\d+/g) ?? []).map(Number);
}

it('refuses the parts of a batch that a rule names', async () => {
  const headers = await connect('Google');
  const labels = '/gmail/v1/users/me/labels';
  // The rule names a single part by putting the part's path behind `/outside/google/batch`. It has
  // no `times` and holds for one answer, so the first batch meets it and the second does not. The
  // two reads are awaited in turn, which keeps that order.
  await call('POST', '/control/rules', { path: `/outside/google/batch${labels}/SENT`, status: 429 });
  const read = () => batch('gmail/v1', [`${labels}/INBOX`, `${labels}/SENT`], headers);
  expect([await read(), await read()]).toEqual([
    [200, 429],
    [200, 200],
  ]);
});

it('takes only paths of its own API in a batch', async () => {
  const calendars = '/calendar/v3/users/me/calendarList';
  // In order: a path of the calendar API, the same path with a parameter it does not take, a path
  // of another API, and an address with a host of its own. One bad part must not spoil the others,
  // so the first still gets 200.
  const addresses = [calendars, `${calendars}?color=1`, '/gmail/v1/users/me/labels', `https://www.example${calendars}`];
  expect(await batch('calendar/v3', addresses, await connect('Google'))).toEqual([200, 400, 404, 404]);
  expect((await send('POST', '/outside/google/batch', '')).status).toBe(404);
});

// Parameter values are compared with their letter case, so `startTime` passes and `starttime` does
// not. Graph lets an unknown name pass if it has no `$`, as `time` shows, but refuses an unknown
// or unsuitable one that has it. Google refuses unknown names altogether.
it.each([
  ['google/calendar/v3/calendars/primary/events?singleEvents=true&orderBy=startTime&fields=items', 200],
  ['google/calendar/v3/calendars/primary/events?singleEvents=true&orderBy=starttime', 400],
  ['google/gmail/v1/users/me/labels?maxResults=5', 400],
  ['graph/v1.0/me/mailFolders?$top=5&time=1', 200],
  ['graph/v1.0/me/mailFolders?$time=1', 400],
  ['graph/v1.0/users?$skip=5', 400],
  ['graph/v1.0/me/drive/root/children?$time=1', 400],
])('answers %s with %i, as the provider does', async (resource, status) => {
  const headers = await connect(resource.startsWith('google') ? 'Google' : 'Microsoft');
  expect((await send('GET', `/outside/${resource}`, undefined, { headers })).status).toBe(status);
});

it('tells which mail another one answers, as Graph does', async () => {
  const headers = await connect('Microsoft');
  // Owner and sender are the same person, so the reply lands in the same inbox, and one request
  // can read both mails.
  const given = { provider: 'outlook', owner: professional, from: professional, headers: { 'Message-ID': '<one@x>' } };
  const { id } = await call('POST', '/control/mailbox', given);
  await send('POST', `/outside/graph/v1.0/me/messages/${id}/reply`, { comment: 'Yes' }, { headers });
  const read = (expand: string) =>
    send('GET', `/outside/graph/v1.0/me/mailFolders/inbox/messages?$top=2&$expand=${expand}`, undefined, { headers });
  const property = 'singleValueExtendedProperties';
  const { value } = await (await read(`${property}($filter=id eq 'String 0x1042')`)).json();
  // The reply is the newer mail and comes first, with the Message-ID of the mail it answers. The
  // first mail answers nothing, so there the property is missing instead of empty.
  const parent = [{ id: 'String 0x1042', value: '<one@x>' }];
  expect(value.map((mail: Record<string, unknown>) => mail[property])).toEqual([parent, undefined]);
  // The three wrong forms are an expansion without a filter, one with a filter that cannot be
  // read, and a name that cannot be expanded.
  for (const expand of [property, `${property}($filter=id is 1)`, 'headers'])
    expect((await read(expand)).status).toBe(400);
});

it('lists no more at once than Google, and as much by default', async () => {
  const headers = await connect('Google');
  const account = { provider: 'google', owner: professional };
  const time = { dateTime: new Date().toISOString() };
  // The counts, 501 here and 2501 and 1001 below, are one above the largest page. A full page then
  // proves the limit and not merely the end of the list.
  await call('POST', '/control/mailbox', { ...account, from: professional, count: 501 });
  await call('POST', '/control/events', { ...account, event: { start: time, end: time }, count: 2501 });
  await call('POST', '/control/contacts', { ...account, count: 1001 });
  const sizes = async (resource: string, sizeName: string, name: string) => {
    const read = (query: string) => call('GET', `/outside/google/${resource}${query}`, undefined, { headers });
    // The first number is the default page size, the second is what a request for 5000 entries is
    // cut down to.
    return [(await read(''))[name].length, (await read(`?${sizeName}=5000`))[name].length];
  };
  expect(await sizes('gmail/v1/users/me/messages', 'maxResults', 'messages')).toEqual([100, 500]);
  expect(await sizes('calendar/v3/calendars/primary/events', 'maxResults', 'items')).toEqual([250, 2500]);
  expect(await sizes('v1/people/me/connections', 'pageSize', 'connections')).toEqual([100, 1000]);
});

it('refuses what the owner has not permitted', async () => {
  const scopes = ['https://mail.google.com/', 'https://www.googleapis.com/auth/calendar'];
  const path = `/outside/google/o/oauth2/v2/auth?response_type=token&scope=email%20${scopes.join('%20')}`;
  // The application asks for both scopes, but the owner's form grants the mail scope alone. The
  // same token must therefore read the labels and get a 403 for the calendars.
  const form = `${new URLSearchParams({ owner: professional, permission: scopes[0]! })}`;
  const back = await send('POST', path, form, { headers: { 'Content-Type': 'application/x-www-form-urlencoded' } });
  // With `response_type=token` the token comes back behind the `#` of the redirect address. This
  // works only as long as `send` does not follow the redirect, since the `Location` header would
  // be gone.
  const token = new URL(back.headers.get('Location')!).hash.match(/access_token=([^&]+)/)?.[1];
  const headers = { Authorization: `Bearer ${token}` };
  const statusOf = async (resource: string) =>
    (await send('GET', `/outside/google/${resource}`, undefined, { headers })).status;
  expect(await statusOf('gmail/v1/users/me/labels')).toBe(200);
  expect(await statusOf('calendar/v3/users/me/calendarList')).toBe(403);
});

/** Has a mail with an iCalendar text arrive, and returns its id. */
async function arrive(provider: string, method: string, lines: string[], mail: object = {}): Promise<string> {
  // The fixed UID is what ties a mail to the event with the `iCalUID` `weekly`. The text is joined
  // with CRLF, the line end that iCalendar prescribes.
  const event = ['BEGIN:VEVENT', 'UID:weekly', ...lines, 'END:VEVENT'];
  const calendar = ['BEGIN:VCALENDAR', `METHOD:${method}`, ...event, 'END:VCALENDAR'].join('\r\n');
  const given = { provider, owner: professional, from: 'guest@acme.example', calendar, ...mail };
  return (await call('POST', '/control/mailbox', given)).id;
}

const text = 'Could we do Thursday?';
// The last column shows where the body comes from: a request without a text shows the event's
// description, `Room 2`, while a reply without one stays empty. A cancellation is a plain
// `eventMessage`, hence its empty type. The spelling `meetingTenativelyAccepted` is Graph's own
// and must stay.
it.each([
  ['REQUEST', '', { files: [{ name: 'Plan.txt' }] }, 'Request', 'meetingRequest', 'Room 2'],
  ['REPLY', 'DECLINED', { text }, 'Response', 'meetingDeclined', text],
  ['REPLY', 'TENTATIVE', {}, 'Response', 'meetingTenativelyAccepted', ''],
  ['CANCEL', '', { text }, '', 'meetingCancelled', text],
])('hands out the mail of a %s %s as Graph does', async (method, status, mail, type, meetingMessageType, content) => {
  const headers = await connect('Microsoft');
  const answer = `ATTENDEE;PARTSTAT=${status}:mailto:guest@acme.example`;
  const id = await arrive('outlook', method, ['DTSTART:20300101T100000Z', 'DESCRIPTION:Room 2', answer], mail);
  expect(await call('GET', `/outside/graph/v1.0/me/messages/${id}`, undefined, { headers })).toMatchObject({
    '@odata.type': `#microsoft.graph.eventMessage${type}`,
    meetingMessageType,
    body: { content },
    hasAttachments: 'files' in mail,
  });
});

it('keeps what concerns one date of a series to that date', async () => {
  const headers = await connect('Google');
  const events = '/outside/google/calendar/v3/calendars/primary/events';
  // Months count from 0, so `time(8)` is 8 January 2030 at 10:00 UTC. The series below starts on
  // the 1st and has three weekly dates: the 1st, the 8th and the 15th.
  const time = (day: number, hour = 10) => new Date(Date.UTC(2030, 0, day, hour)).toISOString();
  const guests = ['guest@acme.example', professional];
  // Turns an event into a row: its start, the start planned for it in the series, and the answers
  // of the guest and the owner in that order. The series itself has no planned start.
  const list = async (query = '') => {
    const { items } = await call('GET', `${events}?iCalUID=weekly${query}`, undefined, { headers });
    // biome-ignore lint/suspicious/noExplicitAny: the record of an event
    return items.map(({ start, originalStartTime, attendees }: any) => [
      start.dateTime,
      originalStartTime?.dateTime,
      ...attendees.map(({ responseStatus }: { responseStatus: string }) => responseStatus),
    ]);
  };
  const waiting = ['needsAction', 'needsAction'];
  const series = {
    iCalUID: 'weekly',
    start: { dateTime: time(1) },
    end: { dateTime: time(1, 11) },
    recurrence: ['RRULE:FREQ=WEEKLY;COUNT=3'],
    attendees: guests.map((email) => ({ email })),
  };
  await call('POST', '/control/events', { provider: 'google', owner: professional, event: series });
  // In January, 11:00 in Berlin is 10:00 UTC, so this names the second date although it is written
  // in another time zone. The refusal must give that date an event of its own and leave the series
  // waiting.
  const second = 'RECURRENCE-ID;TZID=Europe/Berlin:20300108T110000';
  await arrive('google', 'REPLY', [second, 'ATTENDEE;PARTSTAT=DECLINED:mailto:guest@acme.example']);
  expect(await list()).toEqual([
    [time(1), undefined, ...waiting],
    [time(8), time(8), 'declined', 'needsAction'],
  ]);

  // Moves the third date to the 16th at noon. `RECURRENCE-ID` keeps naming the 15th, which is why
  // the expected row has `time(16, 12)` as its start and `time(15)` as its planned start.
  const moved = ['RECURRENCE-ID:20300115T100000Z', 'DTSTART:20300116T120000Z'];
  await arrive('google', 'REQUEST', [...moved, ...guests.map((address) => `ATTENDEE:mailto:${address}`)]);
  const { items } = await call('GET', `${events}?iCalUID=weekly`, undefined, { headers });
  expect(items[2].recurringEventId).toBe(items[0].id);
  // `attendeesOmitted` says that the list holds only the attendee who changes. The guest's answer
  // must survive the update, so a declined or waiting guest stays as he was.
  const attendees = [{ email: professional, responseStatus: 'accepted' }];
  const accept = (id: string) => call('PATCH', `${events}/${id}`, { attendees, attendeesOmitted: true }, { headers });
  await accept(items[2].id);
  // The first date has no event of its own yet. It is addressed by the id of the series, an
  // underscore and its start in UTC, and accepting it makes such an event.
  await accept(`${items[0].id}_20300101T100000Z`);
  const dates = [
    [time(1), time(1), 'needsAction', 'accepted'],
    [time(8), time(8), 'declined', 'needsAction'],
    [time(16, 12), time(15), 'needsAction', 'accepted'],
  ];
  // With `singleEvents` the series is replaced by its three dates. Without it the series is listed
  // beside them, still waiting, and the comparison leaves the order open.
  expect(await list('&singleEvents=true')).toEqual(dates);
  expect(await list()).toEqual(expect.arrayContaining([[time(1), undefined, ...waiting], ...dates]));
});

// Without a mailbox, Graph refuses mails and calendar but still serves the account and its files,
// while Google refuses only the mails and keeps the calendar. The token is issued before the
// mailbox is taken away, so the refusals do not come from a failed connection.
it.each([
  ['Microsoft', 'me/mailFolders', 404, 'me/drive'],
  ['Microsoft', 'me/calendarView', 404, 'me'],
  ['Google', 'gmail/v1/users/me/labels', 400, 'calendar/v3/users/me/calendarList'],
] as const)('refuses an account of %s without a mailbox %s with %i, but not %s', async (name, mail, status, other) => {
  const headers = await connect(name);
  const provider = name === 'Google' ? 'google' : 'outlook';
  await call('POST', '/control/accounts', { provider, owner: professional, hasMailbox: false });
  const read = (path: string) => {
    const base = provider === 'google' ? '/outside/google' : '/outside/graph/v1.0';
    return send('GET', `${base}/${path}`, undefined, { headers });
  };
  expect((await read(mail)).status).toBe(status);
  expect((await read(other)).status).toBe(200);
});

it('takes large mails only as uploads, like Gmail', async () => {
  const headers = await connect('Google');
  const gmail = 'gmail/v1/users/me';
  // The body consists of lines of 98 letters and a CRLF, so `size` is its length and has to be a
  // multiple of 100. The header lines come on top.
  const mailOf = (size: number) =>
    `To: ${professional}\r\nSubject: Grüße\r\n\r\n${`${'x'.repeat(98)}\r\n`.repeat(size / 100)}`;
  // The parts must come in this order, the record as JSON and then the mail itself.
  // `Object.entries` keeps the order in which the keys are written.
  const upload = (method: string, path: string, record: object, mail: string, query = '?uploadType=multipart') => {
    const parts = { 'application/json': JSON.stringify(record), 'message/rfc822': mail };
    const lines = Object.entries(parts).map(([type, text]) => `--b\r\nContent-Type: ${type}\r\n\r\n${text}\r\n`);
    const address = `/outside/google/upload/${gmail}/${path}${query}`;
    const type = { 'Content-Type': 'multipart/related; boundary=b' };
    return send(method, address, `${lines.join('')}--b--`, { headers: { ...headers, ...type } });
  };
  const post = (mail: string) => {
    // Base64 makes a mail a third larger: 5,300,000 characters become more than 7,000,000 in the
    // JSON request. The same mail passes below as an upload, where it is sent as it is.
    const message = { raw: Buffer.from(mail).toString('base64url') };
    return send('POST', `/outside/google/${gmail}/drafts`, { message }, { headers });
  };
  expect((await post(mailOf(1_000_000))).status).toBe(200);
  const refused = await post(mailOf(5_300_000));
  expect([refused.status, (await refused.json()).error.code]).toEqual([413, 413]);

  const large = mailOf(5_300_000);
  const draft = await (await upload('POST', 'drafts', {}, large)).json();
  const { threadId } = draft.message;
  // Saving replaces the draft's mail but keeps the draft's id and thread. The added `Last` makes
  // this version four characters longer, which tells it apart in the final check.
  const saved = await upload('PUT', `drafts/${draft.id}`, { message: { threadId } }, `${large}Last`);
  expect(await saved.json()).toMatchObject({ id: draft.id, message: { threadId } });
  expect((await upload('POST', 'messages/send', { threadId }, large)).status).toBe(200);
  expect((await upload('POST', 'messages/send', {}, mailOf(37_000_000))).status).toBe(413);
  expect((await upload('POST', 'messages/send', {}, large, '')).status).toBe(400);
  const { mails } = await call('GET', `/control/mailbox?provider=google&owner=${professional}`);
  // The thread holds the saved draft and two entries of the mail sent with its `threadId`, which
  // is addressed to the mailbox's own owner. Equal lengths also show that the subject came through
  // as UTF-8: read byte by byte, `ü` and `ß` would each count twice.
  const written = mails.filter((mail: { threadId: string }) => mail.threadId === threadId);
  expect(written.map(({ subject, raw }: { subject: string; raw: string }) => [subject, raw.length])).toEqual([
    ['Grüße', large.length + 4],
    ['Grüße', large.length],
    ['Grüße', large.length],
  ]);
});
