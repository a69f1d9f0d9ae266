/*
 * Runs a real campaign page against a service made of spies, and checks what is saved, started,
 * kept or merged when another window, a lost answer or an expired session interferes. The spies
 * read the shared variables campaign and template at each call, so a test plays the other window
 * by changing these between two steps of the page. What the page asks for ends up in sent, what it
 * tells the user in alerts and toasts, and body takes the place of the editor. Time is faked, so
 * auto-saves run only when a test moves the clock.
 */
import { afterEach, beforeEach, expect, it, type Mock, vi } from 'vitest';
import { App, provide } from '#app/App';
import { addSlices, logoutSuccess, store } from '#app/store';
import { vent } from '#base/bus';
import { withoutPictures } from '#base/html/pictures';
import { currentListActions, currentListSlice } from '#list/rows/currentList';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { ServiceCampaign } from '#service/ServiceCampaign';
import { keepWork, keptWork, lastSaves } from '#service/session/keptWork';
import { labelOf, pageOwner } from '#service/session/pageOwner';
import { failure } from '#service/transport/answer';
import { activeLeaveGuard } from '#view/leaving/leaveGuard';
import { getCampaignRecipients } from '../store/campaignActions';
import { resetCampaign } from '../store/campaignSlice';
import { CampaignPage } from './CampaignPage';
import { saveKeptCampaigns } from './keptCampaigns';
import { followRow, sendCampaign } from './runControl';

/** What the service holds. */
let campaign: { guid: string; name: string; status: string; templateMessageGuid: string };
/**
 * The letter of the campaign. Tests set the date only where the time of the other window's save
 * matters.
 */
let template: { guid: string; subject: string; body: string; date?: string };
/** The changes that were requested. */
let sent: string[];
let alerts: unknown[];
let toasts: unknown[];
/**
 * The text in the editor: showBody writes it and getBody reads it, so assigning it in a test is
 * the same as typing, and reading it shows what the page has put there.
 */
let body: string;
let page: CampaignPage;

let stopFollowing: (() => void) | undefined;
const context = {};

type Send = (params: never, callback?: (answer: never, echo: object) => void) => undefined;
/**
 * Builds a spied operation that calls back at once, before it returns. The answer is read at call
 * time and copied, so later changes to the variables reach the next call but not an earlier
 * answer. With an empty name the call is not recorded, which keeps reads out of sent.
 */
const answering =
  (name: string, read: (params: Record<string, unknown>) => object = () => ({})): Send =>
  (params, callback) => {
    if (name) sent.push(name);
    callback?.({ ...read(params) } as never, {});
  };

const row = (status: string) => ({ guid: 'a', name: 'Spring', status });
const listRow = (status: string) => currentListActions.setCurrentList([{ title: 'TODAY', collection: [row(status)] }]);
/**
 * Changes only what the service holds. The page learns of it no sooner than it reads the campaign
 * or gets a new row.
 */
const changeAtService = (status: string) => {
  campaign.status = status;
  template = { ...template, subject: 'Sent', body: '<p>Sent</p>' };
};

beforeEach(() => {
  // Comes before the page is created, so that no timer of the page runs on the real clock.
  vi.useFakeTimers();
  [sent, alerts, toasts, body] = [[], [], [], ''];
  campaign = { ...row('NotStarted'), templateMessageGuid: 't' };
  template = { guid: 't', subject: 'Stored', body: '<p>Stored</p>' };
  // The keys of the replies are checked against the service, so a misspelled operation does not
  // compile.
  const spyOnAll = <T extends object>(service: T, replies: Partial<Record<keyof T, Send>>) => {
    for (const [name, reply] of Object.entries(replies))
      vi.spyOn(service, name as never).mockImplementation(reply as never);
  };
  spyOnAll(ServiceCampaign, {
    getCampaign: answering('', () => ({ results: [{ ...campaign }] })),
    searchCampaignRecipients: answering('', () => ({ totalItems: 1 })),
    createCampaign: answering('create', () => ({ campaignGuid: 'b', templateMessageGuid: 't' })),
    updateCampaign: answering('update'),
    startCampaign: answering('start'),
  });
  spyOnAll(ServiceMessage, { getMessage: answering('', () => template), saveMessage: answering('save') });
  addSlices({ currentList: currentListSlice });
  provide({ portalPermissionsManager: { isCampaignEnabled: true, isSecureEmailEnabled: true } as never });
  // The guid is the one that row() gives, so route, list row and stored campaign agree.
  App.Globals.route = { module: 'c', action: 'v', guid: 'a' };
  vent.on('alert:event', ({ text }) => alerts.push(text), context);
  vent.on('custom:alert:event', ({ message }) => toasts.push(message), context);
  page = new CampaignPage({
    update() {},
    showBody(content) {
      body = content;
    },
    getBody: () => body,
  });
});

// The order matters: closing may still save, and that save has to finish while the spies answer,
// so the mocks are restored only afterwards. The real timers return last, because advancing needs
// the fake ones.
afterEach(async () => {
  store.dispatch(logoutSuccess());
  stopFollowing?.();
  page.close();
  // the last save of the page
  await vi.advanceTimersByTimeAsync(0);
  vent.destroy(context);
  currentListActions.resetList();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/** Opens the campaign beside its list. */
async function open(): Promise<void> {
  // The row gets the status that the service holds now, so a test that needs another status at the
  // start sets campaign.status before it calls this.
  listRow(campaign.status);
  await page.open('a');
  stopFollowing = followRow(page);
}

/**
 * Takes the way of a user who goes to another campaign: an active guard decides when to go on, and
 * without one the change happens at once. Afterwards "b" is the current campaign, which a pending
 * start of "a" must not pick up.
 */
const openOther = () => {
  const go = () => {
    page.close();
    resetCampaign('b');
  };
  const guard = activeLeaveGuard();
  if (guard) guard.confirmLeave(go);
  else go();
};

const leave = () => activeLeaveGuard()?.confirmLeave(() => {});

it.each([
  ['a refreshed row', () => listRow('InProgress')],
  ['an auto-save', () => vi.advanceTimersByTime(10_000)],
  ['Start', () => sendCampaign(page)],
  ['leaving', leave],
])(
  'neither saves nor starts a campaign that another window has started, and shows what was sent: %s',
  async (way, act) => {
    await open();
    page.fields.subject = 'Typed';
    body = '<p>Typed</p>';
    changeAtService('InProgress');
    await act();
    // Some of these ways return before the campaign has been read again, hence the wait. The typed
    // words have to give way to what was sent.
    await vi.waitFor(() => expect([page.fields.subject, body]).toEqual(['Sent', '<p>Sent</p>']));
    expect(page.flags).toMatchObject({ isReadOnly: true, started: true });
    // Another ten seconds and the closing would each be an occasion to save, so the empty list
    // below also covers what comes after the reload.
    vi.advanceTimersByTime(10_000);
    page.close();
    // whoever leaves is asked
    const notices = way === 'leaving' ? [] : [expect.stringContaining('Your latest changes are not in it')];
    expect([sent, alerts]).toEqual([[], notices]);
  },
);

it('starts no campaign again that another window has started, even if nothing is to be saved', async () => {
  await open();
  changeAtService('Completed');
  await sendCampaign(page);
  expect([sent, alerts]).toEqual([[], ['This campaign has been sent already.']]);
  expect(page.flags).toMatchObject({ completed: true });
});

// In the second case both lists have one address, so comparing their numbers would not notice the
// change; the addresses themselves have to be compared.
it.each([
  ['were added', ['ann@x.example'], ['ann@x.example', 'bob@x.example']],
  ['were replaced', ['ann@x.example'], ['bob@x.example']],
  ['were all added', [], ['bob@x.example']],
])('does not start a campaign whose recipients %s in another window, until it shows them', async (_, before, now) => {
  let addresses: string[] = before;
  // The usual answer has only a total. Here the addresses are needed too, and they are read at
  // each call, so the assignment below changes the next answer.
  vi.spyOn(ServiceCampaign, 'searchCampaignRecipients').mockImplementation((_, done) => {
    done!({ results: addresses.map((email) => ({ email })), totalItems: addresses.length } as never, {});
    return undefined;
  });
  await open();
  await getCampaignRecipients('a');
  addresses = now;
  await sendCampaign(page);
  const notice = expect.stringContaining('still to be started');
  expect([sent, alerts, page.campaign.recipients.map(({ email }) => email)]).toEqual([[], [notice], now]);
  // The first attempt has brought the new list onto the page, so this one finds no difference and
  // starts. Had it compared with the old list again, the campaign could never be started.
  await sendCampaign(page);
  expect(sent).toEqual(['start']);
});

it.each<[string, object, string, () => void]>([
  ['opens the list of recipients', ServiceCampaign, 'searchCampaignRecipients', () => void getCampaignRecipients('a')],
  ['leaves during the check of the recipients', ServiceCampaign, 'searchCampaignRecipients', () => openOther()],
  ['leaves during the save', ServiceMessage, 'getMessage', () => openOther()],
])('starts the campaign, and no other, if the sender %s', async (_, service, operation, act) => {
  await open();
  await getCampaignRecipients('a');
  const guids: unknown[] = [];
  vi.spyOn(ServiceCampaign, 'startCampaign').mockImplementation(({ guid }, done) => {
    guids.push(guid);
    done!({} as never, {});
    return undefined;
  });
  // Requests of the chosen operation are parked here instead of being answered, which stops the
  // sending at a known point.
  const held: Array<() => void> = [];
  const requests = vi.spyOn(service, operation as never) as unknown as Mock<Send>;
  const answer = requests.getMockImplementation()!;
  requests.mockImplementation((...call) => void held.push(() => answer(...call)) as undefined);
  const sending = sendCampaign(page);
  // One parked request proves that the sending is under way, so the act really falls in the middle
  // of it.
  await vi.waitFor(() => expect(held).toHaveLength(1));
  act();
  // Later requests are answered at once again. Those already parked are then released in the order
  // of their arrival, including one that the act itself has made.
  requests.mockImplementation(answer);
  for (const release of held) release();
  await sending;
  expect([guids, alerts]).toEqual([['a'], []]);
});

// Both directions are tested, since a stopped campaign can run again: a status is not final just
// because it was reached once.
it.each([
  ['Stopped', 'InProgress'],
  ['InProgress', 'Stopped'],
])('follows a campaign that is %s here and %s in its refreshed row', async (known, status) => {
  campaign.status = known;
  await open();
  campaign.status = status;
  listRow(status);
  await vi.waitFor(() => expect(page.campaign.status).toBe(status));
});

it.each([
  ['Winter', ['create']],
  ['x', []],
])('makes a new campaign named "%s" before the session ends, if the name is valid', async (name, expected) => {
  location.hash = '#c/_/c/';
  await page.open();
  Object.assign(page.fields, { name, description: 'Notes' });
  await lastSaves();
  expect(sent).toEqual(expected);
  // Closing is a second occasion to save. The list must stay as it was, or the campaign would be
  // created twice.
  page.close();
  await vi.advanceTimersByTimeAsync(0);
  expect(sent).toEqual(expected);
});

it('asks before the words of a campaign without a name are left, and keeps them for the next session', async () => {
  await page.open();
  page.fields.description = 'Notes';
  const questions: unknown[] = [];
  vent.on('confirm:event', ({ text }) => questions.push(text), context);
  leave();
  await vi.waitFor(() => expect(questions).toEqual([expect.stringContaining('at least 3 characters')]));
  // The search finds nothing, so the kept words cannot be matched to an existing campaign and a
  // new one is created, with a name filled in for the missing one.
  vi.spyOn(ServiceCampaign, 'searchCampaigns').mockImplementation(answering('') as never);
  await expire();
  await saveKeptCampaigns();
  const created = vi.mocked(ServiceCampaign.createCampaign).mock.calls.map(([details]) => details);
  expect(created).toEqual([{ name: 'New Campaign', description: 'Notes' }]);
});

/** Ends an expired session while the page is open. */
async function expire(): Promise<void> {
  pageOwner.emailAddress = 'ann@x.example';
  App.setPref({ lastUser: labelOf(pageOwner.emailAddress) });
  // Calls only the third callback, so the session counts as not renewed.
  provide({ checkSessionExpiredAPI: (_answer, _retry, onNotRenewed) => onNotRenewed?.() });
  const read = vi.mocked(ServiceCampaign.getCampaign);
  const answer = read.getMockImplementation()!;
  // The read fails until the page is closed, so neither the last saves nor the closing can get
  // through. It is restored afterwards for the next session.
  read.mockImplementation(answering('', () => failure('811', 'expired')) as never);
  await lastSaves();
  page.close();
  read.mockImplementation(answer);
}

/** Has the service store a letter, and answer like this. */
const answerSave = (answer: object) =>
  vi.mocked(ServiceMessage.saveMessage).mockImplementation(((letter: typeof template, callback: typeof vi.fn) => {
    // Stores before it answers. With failure(0, 'error') the service therefore has the letter
    // although the page is told of an error, which is how a lost answer looks.
    template = { ...template, subject: letter.subject, body: letter.body };
    callback(answer as never);
  }) as never);

it.each([
  ['NotStarted', ['save'], []],
  ['InProgress', [], [expect.stringContaining('Your latest changes are not in it')]],
])('saves what an expired session has left, or tells that it comes too late: %s', async (status, expected, notices) => {
  await open();
  page.fields.subject = 'Typed';
  await expire();
  // Set only after the session has ended, as if the campaign had been started between the two
  // sessions.
  campaign.status = status;
  // nothing is left for the second call
  await saveKeptCampaigns();
  await saveKeptCampaigns();
  expect([sent, alerts]).toEqual([expected, notices]);
});

it('knows a save again in the next session, if its answer was lost', async () => {
  await open();
  answerSave(failure(0, 'error'));
  body = '<p>Ours</p>';
  await page.save();
  // Drops what the failed save may have reported, so that only alerts of the next session count.
  alerts = [];
  body = '<p>Ours again</p>';
  await expire();
  answerSave({});
  // The service now holds "Ours", which differs from the "Stored" that was loaded. Unless it is
  // known as the page's own save, it would pass for words of another window and could be merged
  // into "Ours again".
  await saveKeptCampaigns();
  expect([template.body, alerts]).toEqual(['<p>Ours again</p>', []]);
});

it.each([
  ['a gateway’s page', failure(504, ''), 'failed'],
  ['maintenance', failure('50', ''), 'failed'],
  ['a refusal', failure('17', 'Not this word'), 'open'],
])('keeps what the last session has left until the service has taken or refused it: %s', async (_, answer, phase) => {
  pageOwner.emailAddress = 'ann@x.example';
  App.setPref({ lastUser: labelOf(pageOwner.emailAddress) });
  const loaded = { name: 'Spring', description: '', subject: 'Stored', body: '<p>Stored</p>' };
  keepWork('a', { guid: 'a', templateGuid: 't', content: { ...loaded, subject: 'Typed' }, loaded }, 'campaign');
  // Only the first save gets this answer, and it is not recorded. The next one meets the usual spy
  // and shows up as "save".
  vi.mocked(ServiceMessage.saveMessage).mockImplementationOnce(answering('', () => answer) as never);
  await open();
  // changed now, the campaign would lose to what is still to be saved
  expect([page.state.phase, sent]).toEqual([phase, []]);
  // After a failure the work is still kept, so loading again saves it and the page opens. After a
  // refusal it was dropped already, so nothing is sent.
  await page.load('a');
  expect([page.state.phase, keptWork('campaign')]).toEqual(['open', []]);
  expect(sent).toEqual(phase === 'failed' ? ['save'] : []);
});

it.each([
  ['subject', 'Stored'],
  ['body', 'Typed'],
])(
  'takes the pictures that the browser had no room for from the stored campaign, if its %s was changed',
  async (...one) => {
    const [field, words] = one;
    pageOwner.emailAddress = 'ann@x.example';
    App.setPref({ lastUser: labelOf(pageOwner.emailAddress) });
    const picture = `<img src="data:image/png;base64,iVBO${'Tower'.repeat(99)}">`;
    template = { ...template, body: `<p>Stored</p><p>${picture}</p>` };
    // Both kept texts lack the picture, so it can reach the saved letter only from the stored one.
    const loaded = { name: 'Spring', description: '', subject: 'Stored', body: withoutPictures(template.body) };
    const content = { ...loaded, [field]: loaded[field as 'body'].replace('Stored', 'Typed') };
    keepWork('a', { guid: 'a', templateGuid: 't', content, loaded }, 'campaign');
    await saveKeptCampaigns();
    const body = `<p>${words}</p><p>${picture}</p>`;
    expect(vi.mocked(ServiceMessage.saveMessage).mock.lastCall?.[0]).toMatchObject({ body });
  },
);

it('creates no campaign that the last session has created without an answer', async () => {
  pageOwner.emailAddress = 'ann@x.example';
  App.setPref({ lastUser: labelOf(pageOwner.emailAddress) });
  keepWork('campaign 1', { content: { name: 'Winter', description: '' } }, 'campaign');
  const created = { guid: 'b', name: 'Winter', templateMessageGuid: 't' };
  // The service already has a campaign of the kept name with an empty letter. It has to be taken
  // for the one whose answer was lost, so nothing is created and the kept entry goes.
  vi.spyOn(ServiceCampaign, 'searchCampaigns').mockImplementation(
    answering('', () => ({ results: [created] })) as never,
  );
  vi.mocked(ServiceCampaign.searchCampaignRecipients).mockImplementation(answering('', () => ({})) as never);
  template = { guid: 't', subject: '', body: '' };
  await saveKeptCampaigns();
  expect([sent, keptWork('campaign')]).toEqual([[], []]);
});

it('also saves what an earlier version has kept', async () => {
  pageOwner.emailAddress = 'ann@x.example';
  App.setPref({ lastUser: labelOf(pageOwner.emailAddress) });
  const letter = { messageGuid: 't', subject: 'Typed', body: '<p>Stored</p>', options: {} };
  // This layout has details and template in place of content and loaded, so there is no loaded
  // text to compare with.
  keepWork('a', { guid: 'a', details: { name: 'Spring', description: '' }, template: letter }, 'campaign');
  resetCampaign();
  await saveKeptCampaigns();
  expect(vi.mocked(ServiceMessage.saveMessage).mock.lastCall?.[0]).toMatchObject({
    subject: 'Typed',
    body: letter.body,
  });
  expect(sent).toEqual(['save']);
});

it('saves what was changed here into what another window has saved, and loses no text', async () => {
  await open();
  answerSave({});
  // Each side has changed a different field, so both changes survive, and the page takes over the
  // subject it did not touch.
  template.subject = 'Theirs';
  body = '<p>Ours</p>';
  await page.save();
  expect([template, page.fields.subject]).toMatchObject([{ subject: 'Theirs', body: '<p>Ours</p>' }, 'Theirs']);

  answerSave(failure(0, 'error'));
  page.fields.subject = 'Sent without an answer';
  body = '<p>Ours, too</p>';
  await page.save();
  answerSave({});
  body = '<p>Ours again</p>';
  await page.save();
  expect(template).toMatchObject({ subject: 'Sent without an answer', body: '<p>Ours again</p>' });
  alerts = [];

  // Now both sides have replaced the same paragraph since the last save, "Ours again". Neither
  // text may be lost, so the two are joined and the editor shows the result.
  template.body = '<p>Theirs</p>';
  body = '<p>Ours at last</p>';
  await page.save();
  expect(template.body).toBe('<p>Ours at last Theirs</p>');
  expect(body).toBe(template.body);
  // a dialog would take the next words
  expect([alerts, toasts]).toEqual([[], [expect.stringContaining('also changed in another window')]]);
});

it.each([
  ['a second', 1000],
  ['an hour of sleep', 3_600_000],
])(
  'loses no words that another window replaces by a save which it had begun before, and sees so after %s',
  async (_, pause) => {
    await open();
    answerSave({});
    const { body: before } = template;
    body = `${before}<p>Ours</p>`;
    await page.save();
    await page.save();
    // Dated at the moment of our own save and without "Ours": the other window had read the letter
    // before that save and wrote over it. The missing words are thus no deletion, and the next
    // save puts them back beside "Theirs".
    template = { ...template, date: new Date().toISOString(), body: `${before}<p>Theirs</p>` };
    // Moves the clock without running any timers, as sleep does.
    vi.setSystemTime(Date.now() + pause);
    await page.save();
    expect(template.body).toBe(`${before}<p>Ours</p><p>Theirs</p>`);
  },
);

it.each([{}, failure(0, 'error')])('keeps words that are taken back after a save without them: %j', async (answer) => {
  template.body = '<p>Stored</p><p>Ours</p>';
  await open();
  answerSave(answer);
  const { body: before } = template;
  body = '<p>Stored</p>';
  await page.save();
  answerSave({});
  // The text equals the first loaded one again, while the service holds it without "Ours".
  // Compared with the first text alone, nothing would seem changed and the words would be lost.
  body = before;
  await page.save();
  expect([template.body, body]).toEqual([before, before]);
});

it('reads the campaign only as long as a save of another window may still replace the last one', async () => {
  await open();
  answerSave({});
  body = '<p>Ours</p>';
  await vi.advanceTimersByTimeAsync(60_000);
  // The first minute has room for the auto-save and the reads that follow it. Clearing forgets
  // those calls but keeps the answers, so only the second minute is counted.
  const reads = vi.mocked(ServiceMessage.getMessage).mockClear();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(reads).not.toHaveBeenCalled();
});

it.each([
  ['is awake', () => vi.advanceTimersByTimeAsync(10_000)],
  ['has slept since', () => vi.setSystemTime(Date.now() + 3_600_000)],
])('brings back no words that another window has removed since they were saved, if the page %s', async (_, wait) => {
  await open();
  answerSave({});
  const { body: before } = template;
  body = `${before}<p>Ours</p>`;
  await vi.advanceTimersByTimeAsync(10_000);
  expect(template.body).toContain('Ours');
  await wait();
  // Dated well after our save, ten seconds or an hour, so the other window could have seen "Ours"
  // and its absence counts as a deletion. The typed subject gives the page something to save, and
  // the words must vanish from the editor too.
  template = { ...template, date: new Date().toISOString(), body: before };
  page.fields.subject = 'Typed';
  await page.save();
  expect([template.subject, template.body, body]).toEqual(['Typed', before, before]);
});
