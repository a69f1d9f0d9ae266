import { afterEach, beforeEach, expect, it } from 'vitest';
import { vent } from '#base/bus';
import type { Protection } from '#service/attachments/AttachmentRecord';
import { K7Mailbox } from '#service/k7/K7Mailbox';
import { K7Service } from '#service/k7/K7Service';
import type { MessageListItem } from '#service/messages/MessageRecord';
import { ServiceLabel } from '#service/messages/ServiceLabel';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { ServiceCampaign } from '#service/ServiceCampaign';
import { ServiceNotification } from '#service/ServiceNotification';
import { ServiceTracking } from '#service/ServiceTracking';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import type { SearchFilter } from '#service/transport/search';
import { useService } from '../testing/testClient';

const { send, signIn } = useService();
const [petra, gustav] = ['professional@acme.example', 'guest@acme.example'];
/** Messages name her in the letter case in which she once typed her address. */
const typedByPetra = 'Professional@acme.example';

/** Resolves with the response that an operation passes to its callback. */
// biome-ignore lint/suspicious/noExplicitAny: tests access arbitrary response fields
const answerOf = (start: (callback: (answer: any) => void) => unknown): Promise<any> => new Promise(start);

const become = async (address: string) => MessagingAPI.setSessionToken(await signIn(address));

const list = async (filter: SearchFilter): Promise<MessageListItem[]> =>
  (await answerOf((done) => ServiceMessage.searchMessages({ filter }, done))).results;

beforeEach(async () => {
  const { origin } = new URL((await send('GET', '/control/requests')).url);
  MessagingAPI.ssoUrl = origin;
  K7Service.updateAPIUrl(`${origin}/svc/acme/services/api.aspx`);
  await become(petra);
});
afterEach(() => {
  MessagingAPI.setSessionToken('');
});

/** Sends a message as the compose window does, and returns its guid. */
async function write(to: string, subject: string, fyeoType: Protection = 'Disabled', password = ''): Promise<string> {
  const { messageGuid } = await answerOf((done) => ServiceMessage.preCreateMessage({ actionCode: 'new' }, done));
  const draft = { messageGuid, subject, recipients: { to: [to] }, body: '<p>Tick</p>', options: { fyeoType } };
  await answerOf((done) => ServiceMessage.saveMessage(draft, done));
  const sent = await answerOf((done) => ServiceMessage.sendMessage(messageGuid, password, false, true, '', done));
  expect(sent.notificationSent).toBe(true);
  return messageGuid;
}

it('sends, tracks and recalls a message', async () => {
  const guid = await write(gustav, 'Clocks, "old" {and} [new]');
  await become(gustav);
  const wanted = { types: 'Inbox', searchCriteria: 'clocks, "old" {and} [new]' };
  const [row] = await list(wanted);
  expect(row).toMatchObject({ guid: guid.replaceAll('-', ''), retrieved: false, sender: { email: typedByPetra } });
  await answerOf((done) => ServiceMessage.trackPrintMessage(guid, done));

  await become(petra);
  const events = await answerOf((done) =>
    ServiceTracking.searchMessageTracking({ filter: { types: ['MessagePrinted'], messageGuids: [guid] } }, done),
  );
  expect(events.results).toMatchObject([{ actorUserEmail: gustav, messageGuid: guid }]);
  const anywhere = await answerOf((done) =>
    ServiceTracking.searchTracking({ pageSize: 1, filter: { types: ['MessagePrinted'] } }, done),
  );
  expect(anywhere.results).toEqual(events.results);
  expect(await answerOf((done) => ServiceMessage.recallMessage(guid, 'Too late', false, done))).toEqual({});
  expect((await list({ messageGuids: [guid] }))[0]!.status).toBe('Recalled');
});

it('opens a protected message only with its password', async () => {
  const guid = await write(gustav, '', 'UniquePassword', 'grüne Tür €');
  await become(gustav);
  const open = (password: string) =>
    answerOf((done) => ServiceMessage.getMessage({ messageGuid: guid, password, retrieveBody: false }, done));
  expect(await open('')).toMatchObject({ guid, responseStatus: { errorCode: expect.any(String) } });
  expect(await open('grüne Tür €')).toMatchObject({ guid, sender: { email: typedByPetra } });
  expect(await open('grüne Tür €')).not.toHaveProperty('responseStatus');
});

it('adds files to a draft and removes them', async () => {
  const { messageGuid } = await answerOf((done) => ServiceMessage.preCreateMessage({ actionCode: 'new' }, done));
  const { attachmentPlaceholders } = await answerOf((done) =>
    ServiceMessage.preCreateAttachments(messageGuid, [{ fileName: 'Offer.txt', totalBytesLength: 9 }], done),
  );
  const { attachmentGuid } = attachmentPlaceholders[0];
  const files = async () => (await list({ messageGuids: [messageGuid] }))[0]!.attachments.length;
  expect(await files()).toBe(1);
  await answerOf((done) => ServiceMessage.unlinkAttachment(messageGuid, attachmentGuid, done));
  expect(await files()).toBe(0);
  const told: string[] = [];
  vent.once('api:linking:attachment:complete', () => told.push('shared'));
  vent.once('api:link:attachment:complete', () => told.push('own'));
  await answerOf((done) => ServiceMessage.linkAttachment(messageGuid, attachmentGuid, done));
  expect(await files()).toBe(1);
  expect(told).toEqual(['own', 'shared']);
});

it('lists the archive', async () => {
  const guid = await write(petra, 'Old clocks');
  await new Promise((done) => K7Mailbox.archiveMessage([guid], done));
  expect(await list({ types: 'Archive', searchCriteria: 'old clocks' })).toMatchObject([
    { guid: guid.replaceAll('-', ''), subject: 'Old clocks', sender: { email: typedByPetra } },
  ]);
});

it('files messages under labels', async () => {
  const guid = await write(petra, 'Clocks');
  const { labelGuid } = await answerOf((done) => ServiceLabel.createLabel({ name: 'Clocks' }, done));
  const label = { guid: labelGuid, messageGuid: guid };
  await answerOf((done) => ServiceLabel.addMessageLabel(label, done));
  expect(await list({ folderId: labelGuid })).toMatchObject([{ subject: 'Clocks' }]);
  await answerOf((done) => ServiceLabel.removeMessageLabel(label, done));
  expect(await list({ LabelGuids: [labelGuid] })).toEqual([]);
});

it('renames and nests labels, and counts the files under them', async () => {
  const create = (name: string) => answerOf((done) => ServiceLabel.createLabel({ name }, done));
  const [{ labelGuid: guid }, { labelGuid: parentLabelGuid }] = [await create('Clocks'), await create('Fair')];
  await answerOf((done) => ServiceLabel.updateLabel({ guid, name: 'Watches' }, done));
  await answerOf((done) => ServiceLabel.updateLabelParent({ guid, parentLabelGuid }, done));
  const { results } = await answerOf((done) => ServiceLabel.getLabels(done));
  expect(results).toContainEqual(expect.objectContaining({ labelGuid: guid, name: 'Watches', parentLabelGuid }));

  const { messageGuid } = await answerOf((done) => ServiceMessage.preCreateMessage({ actionCode: 'new' }, done));
  const { attachmentPlaceholders } = await answerOf((done) =>
    ServiceMessage.preCreateAttachments(messageGuid, [{ fileName: 'Offer.txt', totalBytesLength: 9 }], done),
  );
  const file = { guid, attachmentGuid: attachmentPlaceholders[0].attachmentGuid };
  const counts = async () => (await answerOf((done) => ServiceTracking.getCounts(done))).attachmentLabelCounts;
  await answerOf((done) => ServiceLabel.addAttachmentLabel(file, done));
  expect(await counts()).toContainEqual({ labelGuid: guid, count: 1 });
  await answerOf((done) => ServiceLabel.removeAttachmentLabel(file, done));
  expect(await counts()).toContainEqual({ labelGuid: guid, count: 0 });
});

it('finds a message by its extension', async () => {
  const guid = await write(petra, 'Invoice');
  const extensions = [{ name: 'ledger', value: '7' }];
  await answerOf((done) => ServiceMessage.setMessageExtensions({ guid, extensions }, done));
  const filter = { searchExtensionNameCriteria: 'ledger', searchExtensionValueCriteria: '7' };
  const found = await answerOf((done) => ServiceMessage.searchMessagesDetour({ filter }, done));
  expect(found.results).toMatchObject([{ subject: 'Invoice' }]);
});

it('sends and recalls a campaign', async () => {
  const { campaignGuid: guid } = await answerOf((done) => ServiceCampaign.createCampaign({ name: 'Fair' }, done));
  const emailAddresses = [gustav, 'admin@acme.example'];
  await answerOf((done) => ServiceCampaign.addCampaignRecipients({ guid, emailAddresses }, done));
  await answerOf((done) => ServiceCampaign.startCampaign({ guid }, done));
  const found = await answerOf((done) => ServiceCampaign.getCampaign({ guid }, done));
  expect(found.results).toMatchObject([{ guid, name: 'Fair', status: 'InProgress' }]);
  const sent = { guid, statuses: ['MessageSent'], pageSize: 1 };
  const reached = () => answerOf((done) => ServiceCampaign.searchCampaignRecipients(sent, done));
  expect(await reached()).toMatchObject({ totalItems: 2, results: [{ email: gustav }] });
  const copies = await answerOf((done) => ServiceMessage.getCampaignMessages({ campaignGuid: guid }, done));
  expect(copies.totalItems).toBeGreaterThanOrEqual(2);

  await answerOf((done) => ServiceCampaign.removeCampaignRecipients({ guid, emailAddresses: [gustav] }, done));
  expect((await reached()).totalItems).toBe(1);
  const all = { guid, removeAll: true, recallMessagesSent: true };
  await answerOf((done) => ServiceCampaign.removeCampaignRecipients(all, done));
  expect((await reached()).totalItems).toBe(0);
});

it('keeps a notification session until it is removed', async () => {
  const subscriptions = [{ subscriptionType: 'Message', subscriptionGuid: '7' } as const];
  const heartbeat = () => answerOf((done) => ServiceNotification.updateHeartbeat(done));
  expect((await heartbeat()).responseStatus.errorCode).toBe('815');
  await answerOf((done) => ServiceNotification.createSession({ userTracking: true }, done));
  await answerOf((done) => ServiceNotification.createDeviceSession({ deviceType: 'iOS' }, done));
  await answerOf((done) => ServiceNotification.subscribe({ subscriptions }, done));
  expect(await answerOf((done) => ServiceNotification.getSubscriptions(done))).toEqual({ subscriptions });
  const dashboardFilterList = ['MessageSent'];
  await answerOf((done) => ServiceNotification.updateDashboardFilter({ dashboardFilterList }, done));
  expect(await answerOf((done) => ServiceNotification.getSession(done))).toMatchObject({
    dashboardNotificationFilters: dashboardFilterList,
    subscriptions,
  });
  await answerOf((done) => ServiceNotification.unsubscribe({ removeAll: true }, done));
  expect(await answerOf((done) => ServiceNotification.getSubscriptions(done))).toEqual({ subscriptions: [] });
  await answerOf((done) => ServiceNotification.removeDeviceSession(done));
  expect(await heartbeat()).toEqual({});
  await answerOf((done) => ServiceNotification.removeSession(done));
  expect((await heartbeat()).responseStatus.errorCode).toBe('815');
});
