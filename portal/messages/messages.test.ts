/*
 * Tests the message, label, tracking and legacy mail endpoints through clients signed in as sample
 * users. `beforeEach` must fill `clients` before `as` can return one. Messages come into being in
 * two ways: `write` goes through the draft, save and send calls of a user, while `arrive` places a
 * message in a chosen state through the control endpoint. Most assertions then compare the error
 * code that `codeOf` extracts, or the rows that a search returns.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { useService } from '../testing/testClient';

const { call, send, signIn } = useService();
const api = '/svc/acme/api/v1';
const [petra, gustav, adele] = ['professional@acme.example', 'guest@acme.example', 'admin@acme.example'];
/** Messages name her in the letter case in which she once typed her address. */
const typedByPetra = 'Professional@acme.example';

/** A client per sample user, recreated for each test because the reset ends all sessions. */
const clients: Record<string, ReturnType<typeof clientOf>> = {};
/**
 * Binds one session token to a set of request helpers, so that a test can switch between users by
 * switching clients.
 */
const clientOf = (token: string) => {
  const ask = (method: string) => (path: string, body?: unknown, headers?: Record<string, string>) =>
    call(method, api + path, body, { token, headers });
  const get = ask('GET');
  return {
    ...{ get, post: ask('POST'), put: ask('PUT'), remove: ask('DELETE') },
    // The password travels as Base64 of its UTF-8 bytes, since a header could not reliably carry a
    // letter such as the "ü" in the PIN below.
    read: (guid: string, password = '') =>
      get(`/messages/${guid}`, undefined, { 'x-vp-password': Buffer.from(password).toString('base64') }),
    // Encoding keeps the braces, commas and quotes of the filter inside a single query parameter.
    search: async (filter: string) =>
      (await get(`/messages/search?filter=${encodeURIComponent(filter)}`)).results as Array<Record<string, unknown>>,
    older: async (command: string, data: object) => {
      // This body is not valid JSON, because the timestamp is the expression `new Date(0)`. It is
      // therefore put together by hand, and only the data goes through `JSON.stringify`.
      const body = `{"header":{"command":"${command}","timestamp":new Date(0),"token":"${token}"},"data":${JSON.stringify(data)}}`;
      const headers = { 'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8' };
      // The answer is returned as text because it can contain `new Date(` as well, which a JSON
      // parser rejects.
      return (await send('POST', `/svc/acme/services/api.aspx?${command}`, body, { headers })).text();
    },
  };
};
/**
 * The assertion holds for the three sample users that `beforeEach` signs in; another address would
 * yield undefined.
 */
const as = (address: string) => clients[address]!;

beforeEach(async () => {
  for (const address of [petra, gustav, adele]) clients[address] = clientOf(await signIn(address));
});

const arrive = async (message: object): Promise<string> => {
  // The argument is spread last, so a test can replace the default sender and recipient.
  const { messageGuid, ...rest } = await call('POST', '/control/messages', { from: petra, to: gustav, ...message });
  // Failing here shows the service's answer at once, instead of letting a later assertion fail on
  // an undefined guid.
  if (!messageGuid) throw new Error(JSON.stringify(rest));
  return messageGuid;
};

/**
 * The result is undefined when the answer has no error status, so expecting undefined means
 * expecting success.
 */
const codeOf = ({ responseStatus }: { responseStatus?: { errorCode: string } }) => responseStatus?.errorCode;

/** Creates, saves and sends a message as the client does. */
async function write(from: string, fields: object, start: object = { actionCode: 'new' }, sending: object = {}) {
  // Creating the draft comes first because saving and sending both need its guid.
  const { messageGuid } = await as(from).post('/messages', start);
  await as(from).put(`/messages/${messageGuid}/save`, { messageGuid, cc: [], bcc: [], ...fields });
  // The answer is handed back unchecked, since several tests expect sending to be refused.
  const answer = await as(from).put(`/messages/${messageGuid}/send`, { messageGuid, password: '', ...sending });
  return { guid: messageGuid as string, answer };
}

it('delivers a message to its recipients and reports their actions to the sender', async () => {
  const draft = await as(petra).post('/messages', { actionCode: 'new' });
  // A draft is closed to everybody who has no part in it, here with code 907.
  expect(codeOf(await as(gustav).read(draft.messageGuid))).toBe('907');

  const { guid } = await write(petra, { to: [gustav], bcc: [adele], subject: 'Clocks', body: '<p>Tick</p>' });
  // The count is taken before reading and compared with the one after, so the test does not depend
  // on how many unread messages the inbox already holds.
  const unread = (await as(gustav).get('/tracking/counts')).unreadInboxFolderCount;
  const [row] = await as(gustav).search(`{messageGuids:[${guid}]}`);
  // A search row has the guid without dashes, while reading returns it with them. The blind copy
  // to the third user must not show up for this recipient.
  expect(row).toMatchObject({ guid: guid.replaceAll('-', ''), retrieved: false, method: 'Received', bcc: [] });
  expect(await as(gustav).read(guid)).toMatchObject({ guid, body: '<p>Tick</p>', sender: { lastName: 'Probe' } });
  expect((await as(gustav).get('/tracking/counts')).unreadInboxFolderCount).toBe(unread - 1);
  // Reading, replying and deleting by the same recipient produce the figures that the sender's
  // tracking summary has to show.
  const reply = await write(gustav, { to: [petra], subject: 'Re: Clocks' }, { actionCode: 'reply', parentGuid: guid });
  await as(gustav).older('deleteMessage', { guids: [guid], purgeMsg: false });

  const [sent] = await as(petra).search(`{types:[Sent],messageGuids:[${guid}]}`);
  // The blind copy counts as a recipient, which makes two. Only one of them read, replied and
  // deleted, so the other totals are 1.
  expect(sent?.trackingSummary).toMatchObject({
    totalRecipients: 2,
    totalRetrieved: 1,
    totalReplied: 1,
    totalDeleted: 1,
  });
  const path = `/tracking/message/search?filter=${encodeURIComponent(`{types:[MessageReplied],messageGuids:[${guid}]}`)}`;
  expect((await as(petra).get(path)).results).toMatchObject([
    { actorUserEmail: gustav, relatedMessageGuid: reply.guid, relatedMessageRecipients: [{ email: typedByPetra }] },
  ]);
  // Having received the original in blind copy gives no access to a reply that went to its sender
  // alone.
  expect(codeOf(await as(adele).read(reply.guid))).toBe('907');
  expect((await as(petra).get(`/messages/${guid}/tree`)).messageTree.childMessages).toMatchObject([
    { guid: reply.guid },
  ]);
});

describe('a message with restricted access', () => {
  // One second ago is enough for a message to be expired or shredded as soon as it arrives.
  const past = new Date(Date.now() - 1000).toISOString();
  const pin = { fyeoType: 'uniquePassword', password: 'Tür 7' };

  // Each row holds the title, the reader, the state of the message, the password supplied and the
  // expected code, where undefined means that the message opens.
  it.each([
    ['needs its PIN', gustav, pin, '', '37'],
    ['refuses another PIN', gustav, pin, 'Tur 7', '38'],
    ['opens with the PIN', gustav, pin, 'Tür 7', undefined],
    ['is locked for its sender too', petra, pin, '', '37'],
    ['needs the account password', gustav, { fyeoType: 'AccountPassword' }, '', '36'],
    ['opens with the account password', gustav, { fyeoType: 'AccountPassword' }, 'Quorvel-1', undefined],
    ['was recalled', gustav, { recall: 'Wrong file' }, '', '915'],
    ['was recalled, and opens for its sender with the PIN', petra, { ...pin, recall: true }, 'Tür 7', undefined],
    ['expired', gustav, { expiryDate: past }, '', '53'],
    ['expired, but not for its sender', petra, { expiryDate: past }, '', undefined],
    ['was shredded', petra, { retentionDate: past }, '', '69'],
  ])('%s', async (_, reader, state, password, code) => {
    const guid = await arrive({ subject: 'State', body: 'Secret', ...state });
    const answer = await as(reader).read(guid, password);
    expect(codeOf(answer)).toBe(code);
    // The metadata must come with a refusal too; only the body depends on the code.
    expect(answer).toMatchObject({ guid, subject: 'State', messageOptions: {}, sender: { email: typedByPetra } });
    expect(answer.body).toBe(code ? undefined : 'Secret');
  });

  it('still shows its body to the sender after a recall', async () => {
    const guid = await arrive({ body: 'Mine', recall: 'Why' });
    // Without a PIN on the message, the sender gets the body together with the recall code,
    // instead of one or the other.
    const answer = await as(petra).read(guid);
    expect([codeOf(answer), answer.body, answer.recallReason]).toEqual(['915', 'Mine', 'Why']);
  });

  it('self-destructs after one read', async () => {
    const guid = await arrive({ body: 'Once', expiryGroup: 'OnceOnly' });
    // The first read uses up the recipient's access only, so the sender can still open the message
    // afterwards.
    expect((await as(gustav).read(guid)).body).toBe('Once');
    expect(codeOf(await as(gustav).read(guid))).toBe('71');
    expect((await as(petra).read(guid)).body).toBe('Once');
  });
});

it('finds messages by a serialized filter', async () => {
  // The subject contains commas, braces and quotes, which also have a meaning in the filter
  // syntax.
  const subject = 'Clocks, {nineteen} of "them"';
  const guid = await arrive({ subject, date: '2020-02-03T10:00:00Z' });
  await arrive({ subject: 'Clocks of them', date: '2020-02-04T10:00:00Z' });
  // The range limits the results to February 2020, which keeps messages with other dates out of
  // the exact comparisons below.
  const dates = 'earliestDate:2020-02-01T00:00:00.000Z,latestDate:2020-02-29T00:00:00.000Z';
  const find = async (filter: string) => (await as(gustav).search(filter)).map((row) => row.subject);

  // Without a sort parameter the newest comes first, so 4 February precedes 3 February.
  expect(await find(`{types:Inbox,${dates}}`)).toEqual(['Clocks of them', subject]);
  // Quotes around the term make its comma and braces plain text, and a doubled quote stands for
  // one. The words match in any letter case and need not be adjacent, as "of" is left out. The
  // other subject lacks "{nineteen}".
  expect(await find(`{types:[Inbox],${dates},searchCriteria:"CLOCKS, {nineteen} ""them"""}`)).toEqual([subject]);
  // Neither the capital in `Types` nor the upper-case guid may matter, and an empty label list
  // must not restrict the search.
  expect(await find(`{Types:[Inbox,Sent],messageGuids:[${guid.toUpperCase()}],labelGuids:[]}`)).toEqual([subject]);
  expect(await find(`{types:[Sent],${dates}}`)).toEqual([]);
});

it('recalls a single message, or a message with its replies', async () => {
  // The three messages form a chain, each answering the one before.
  const first = await arrive({ subject: 'First' });
  const second = await arrive({ from: gustav, to: petra, parentGuid: first, action: 'reply' });
  const third = await arrive({ parentGuid: second, action: 'reply' });
  // One user takes part in all three messages, so a single client can look up every status.
  const statuses = () =>
    Promise.all(
      [first, second, third].map(async (guid) => (await as(petra).search(`{messageGuids:[${guid}]}`))[0]?.status),
    );

  // A recipient cannot recall what somebody else sent.
  expect(codeOf(await as(gustav).post(`/messages/${first}/recall`, { recallReason: '' }))).toBe('907');
  // With `singleRecall` the third message stays active although it answers the recalled one.
  await as(gustav).post(`/messages/${second}/recall`, { recallReason: '', singleRecall: true });
  expect(await statuses()).toEqual(['Active', 'Recalled', 'Active']);
  // Without `singleRecall` the recall runs down the whole chain and reaches the third message as
  // well.
  await as(petra).post(`/messages/${first}/recall`, { recallReason: '' });
  expect(await statuses()).toEqual(['Recalled', 'Recalled', 'Recalled']);
});

it('keeps a message in the folder or label it was moved to', async () => {
  const guid = await arrive({ subject: 'Moving' });
  // Gives the hits in the inbox and the trash as text: "0,1" means none in the inbox and one in
  // the trash.
  const places = async () => {
    const found = await Promise.all(
      ['Inbox', 'Trash'].map(
        async (type) => (await as(gustav).search(`{types:${type},messageGuids:[${guid}]}`)).length,
      ),
    );
    return found.join();
  };
  const bin = (purgeMsg: boolean) => as(gustav).older('deleteMessage', { guids: [guid], purgeMsg });
  await bin(false);
  expect(await places()).toBe('0,1');
  // The same command a second time takes the message out of the trash again.
  await bin(false);
  expect(await places()).toBe('1,0');

  const { labelGuid } = await as(gustav).post('/labels', { name: 'Clocks at home' });
  const inbox = (await as(gustav).get('/labels')).results.find(
    (one: { systemType: string }) => one.systemType === 'Inbox',
  );
  await as(gustav).post(`/labels/${labelGuid}/messages/${guid}`, {});
  // Leaving the inbox label takes the message out of the inbox search without trashing it, hence
  // "0,0". The new label still finds it.
  await as(gustav).remove(`/labels/${inbox.labelGuid}/messages/${guid}`, {});
  expect(await places()).toBe('0,0');
  expect(await as(gustav).search(`{LabelGuids:[${labelGuid}],types:[Inbox,Sent,Draft]}`)).toHaveLength(1);

  await as(gustav).older('archiveMessage', { guids: [guid] });
  // The lower-case term has to match the subject "Moving".
  const list = { pageNum: 1, pageSize: 25, filter: { group: 'archive', searchCriteria: 'moving' } };
  expect(await as(gustav).older('getMessageList', list)).toContain(`"messages":[{"guid":"${guid}","date":new Date(`);
  await bin(true);
  // Purging ends the user's access even to an archived message, with a code of its own.
  expect(codeOf(await as(gustav).read(guid))).toBe('78');
});

it.each([
  ['an address that is none', { to: ['petra at home'] }, {}, '1206024'],
  ['a stranger', { to: ['new@elsewhere.example'] }, {}, '30'],
  ['a stranger who is invited', { to: ['new@elsewhere.example'] }, { inviteNewUsers: true }, undefined],
  ['somebody who left', { to: ['ole@acme.example'] }, {}, '8871'],
  ['a message without its PIN', { to: [gustav], messageOptions: { fyeoType: 'uniquePassword' } }, {}, '38'],
])('validates the recipients before sending: %s', async (_, fields, sending, code) => {
  // Passing undefined selects the default start, a new message.
  const { guid, answer } = await write(petra, fields, undefined, sending);
  expect(codeOf(answer)).toBe(code);
  // A refused message must remain a draft, so that the user can correct and resend it.
  expect((await as(petra).read(guid)).status).toBe(code ? 'Draft' : 'Active');
});

describe('the rules for sending', () => {
  const [ann, bob] = ['ann@far.example', 'bob@far.example'];
  const invite = { inviteNewUsers: true };

  // Each row holds the settings, the message fields, the sending options and the expected code. A
  // blocked word counts in the text but not as a tag name, so "span" passes. With a code required,
  // sending to two outside addresses fails although one is given, while one outside address and a
  // colleague pass.
  it.each([
    [{ blockedWords: ['Cuckoo'] }, { to: [gustav], body: '<p>A cuckoo clock</p>' }, {}, '17'],
    [{ blockedWords: ['span'] }, { to: [gustav], body: '<span>Tick</span>' }, {}, undefined],
    [{ blockedDomains: ['far.example'] }, { to: [gustav], bcc: [ann] }, invite, '1206906'],
    [{ dailyLimit: 0 }, { to: [gustav] }, {}, '28'],
    [{ dailyLimit: 100 }, { to: [gustav] }, {}, undefined],
    [{ needsCode: true }, { to: [ann] }, invite, '44'],
    [{ needsCode: true }, { to: [ann, bob] }, { ...invite, craCode: '4711' }, '45'],
    [{ needsCode: true }, { to: [ann, gustav] }, { ...invite, craCode: '4711' }, undefined],
  ])('%j with %j and %j gives %s', async (compose, fields, sending, code) => {
    await call('POST', '/control/settings', { compose });
    expect(codeOf((await write(petra, fields, undefined, sending)).answer)).toBe(code);
  });
});

it('counts the messages exchanged with each contact', async () => {
  const [ann, bob] = ['ann@far.example', 'bob@far.example'];
  await call('POST', '/control/people', [{ emailAddress: ann }, { emailAddress: bob }]);
  await arrive({ to: [ann], cc: [bob] });
  await arrive({ to: [ann] });
  await arrive({ to: [ann], isDraft: true });
  await arrive({ from: bob, to: [petra] });
  // The two people added above are the last contacts. The first was sent three messages, but the
  // draft does not count, which leaves 2. The second was reached once, as a copy recipient, and
  // wrote once.
  expect((await as(petra).get('/user/contacts')).results.slice(-2)).toMatchObject([
    { emailAddress: ann, totalMessagesSentTo: 2, totalMessagesReceivedFrom: 0, userServiceGuid: expect.any(String) },
    { emailAddress: bob, totalMessagesSentTo: 1, totalMessagesReceivedFrom: 1 },
  ]);
});
