import { randomUUID } from 'node:crypto';
import { type Call, Refusal, type Routes } from '../routes.ts';
import { isStrict, searchLag } from '../settings.ts';
import { recipientsOf } from '../vault/access.ts';
import { mainAddress } from '../vault/addresses.ts';
import { deliver, recall, reserve } from '../vault/delivery.ts';
import { type Visit, visitOf } from '../vault/events.ts';
import { addFile } from '../vault/files.ts';
import { readFilter, readJsv } from '../vault/jsv.ts';
import { hasWords, inOrder, pageOf } from '../vault/pages.ts';
import { type Campaign, dashed, guidFrom, type Message, type Vault, vaultOf } from '../vault/Vault.ts';

/** Simulated processing time in milliseconds, long enough for the client to show the in-progress state. */
const processingTime = 2000;

const isProcessing = (startTime: string) => Date.now() - Date.parse(startTime) < processingTime;

const groupOf = (fileGuid: string) => guidFrom(`copies of ${fileGuid}`);

export const copiesOf = ({ messages }: Vault, { guid }: Campaign): Message[] =>
  [...messages.values()].filter(({ campaignGuid, isDraft }) => campaignGuid === guid && !isDraft);

function statusOf({ startDate, isStopped, heldStatus }: Campaign): string {
  if (heldStatus) return heldStatus;
  if (!startDate) return 'NotStarted';
  if (isStopped) return 'Stopped';
  return isProcessing(startDate) ? 'InProgress' : 'Completed';
}

export function createCampaign(vault: Vault, visit: Visit, known: Partial<Campaign> = {}): Campaign {
  const guid = known.guid ?? randomUUID();
  const campaign: Campaign = {
    guid,
    ...{ owner: visit.actor, name: '', description: '', created: visit.date, mode: 'Automatic' },
    templateGuid: reserve(vault, visit, { guid: guidFrom(`template of ${guid}`), campaignGuid: guid }).guid,
    ...{ recipients: [], isStopped: false, reports: [], ...known },
  };
  vault.campaigns.set(guid, campaign);
  return campaign;
}

/** Sends a copy of the template and its files to each recipient who does not have one yet. */
export function startCampaign(vault: Vault, campaign: Campaign, visit: Visit): void {
  Object.assign(campaign, {
    startDate: visit.date,
    isStopped: false,
    heldStatus: undefined,
  } satisfies Partial<Campaign>);
  const template = vault.messages.get(campaign.templateGuid)!;
  const copies = copiesOf(vault, campaign);
  const served = new Set(copies.filter((message) => !message.recall).flatMap(recipientsOf));
  const waiting = campaign.recipients.filter((one) => !served.has(one));
  const { subject, body, bodyFormat, options, password, expiryDate, expiryGroup } = template;
  const content = { subject, body, bodyFormat, options, password, expiryDate, expiryGroup };
  const files = template.fileGuids.map((guid) => ({ ...vault.files.get(guid)!, groupGuid: groupOf(guid) }));
  for (const [i, recipient] of waiting.entries()) {
    const name = `copy ${copies.length + i} of`;
    const fileGuids = files.map((file) => {
      const guid = guidFrom(`${name} ${file.guid}`);
      vault.files.set(guid, { ...file, guid, signers: [] });
      return guid;
    });
    const guid = guidFrom(`${name} ${template.guid}`);
    const copy = reserve(vault, visit, { guid, to: [recipient], campaignGuid: campaign.guid, fileGuids, ...content });
    deliver(vault, copy, visit);
  }
}

function campaignRecord(call: Call, campaign: Campaign) {
  const { messages } = vaultOf(call);
  const { guid, name, description, created, mode, templateGuid, recipients, startDate = '' } = campaign;
  const isBehind = isStrict(call) && Date.now() - Date.parse(startDate) < searchLag;
  const status = isBehind ? 'NotStarted' : statusOf(campaign);
  return {
    ...{ guid, name, description, created, mode, status, templateMessageGuid: templateGuid },
    templateAttachmentGroups: messages.get(templateGuid)!.fileGuids.map((fileGuid) => ({
      templateAttachmentGuid: fileGuid,
      attachmentGroupGuid: groupOf(fileGuid),
    })),
    totalRecipients: recipients.length,
  };
}

function findCampaign(call: Call, guid: unknown = call.params.guid): Campaign {
  const campaign = vaultOf(call).campaigns.get(dashed(guid));
  if (campaign?.owner !== call.user.emailAddress) throw new Refusal('907', 'You have no such campaign.');
  return campaign;
}

function search(call: Call) {
  const vault = vaultOf(call);
  const filter = readFilter(call.query.get('filter'));
  const guids = filter.all('campaignGuids').map(dashed);
  const found = [...vault.campaigns.values()].filter(
    ({ guid, owner, name, description }) =>
      owner === call.user.emailAddress &&
      (!guids.length || guids.includes(guid)) &&
      hasWords(filter.one('searchCriteria'), () => [name, description]),
  );
  return pageOf(
    call,
    inOrder(found, ({ created }) => created),
    (campaign) => campaignRecord(call, campaign),
  );
}

/** The campaign's tracking totals. Repeated actions by the same recipient all count. */
function summary(call: Call) {
  const vault = vaultOf(call);
  const campaign = findCampaign(call);
  const copies = new Set(copiesOf(vault, campaign).map(({ guid }) => guid));
  const count = (type: string) =>
    vault.events.filter((event) => event.type === type && copies.has(event.messageGuid ?? '')).length;
  return {
    messageTrackingSummary: {
      totalSent: copies.size,
      totalRetrieved: count('MessageReceived'),
      totalReplied: count('MessageReplied'),
      totalForwarded: count('MessageForwarded'),
      totalPrinted: count('MessagePrinted'),
      totalDeleted: count('MessageDeleted'),
    },
    attachmentTrackingSummaries: vault.messages.get(campaign.templateGuid)!.fileGuids.map((fileGuid) => {
      const group = groupOf(fileGuid);
      const events = vault.events.filter(
        (event) => event.actor !== campaign.owner && vault.files.get(event.fileGuid ?? '')?.groupGuid === group,
      );
      const countFiles = (type: string) => events.filter((event) => event.type === type).length;
      return {
        attachmentGroupGuid: group,
        totalDownloaded: countFiles('AttachmentDownloaded'),
        totalEsigned: countFiles('AttachmentEsigned'),
        totalPreviewed: countFiles('AttachmentPreviewed'),
        totalPrinted: countFiles('AttachmentPrinted'),
        totalEsignDeclined: countFiles('AttachmentEsignDeclined'),
        totalReminded: countFiles('ReminderSent'),
      };
    }),
  };
}

function recipientRecords(vault: Vault, campaign: Campaign) {
  const copies = new Map(copiesOf(vault, campaign).map((message) => [message.to[0], message]));
  return campaign.recipients.map((email) => {
    const { guid, date } = copies.get(email) ?? {};
    return { email, messageGuid: guid, status: guid ? 'MessageSent' : 'NotSent', date };
  });
}

function searchRecipients(call: Call) {
  const statuses = [readJsv(call.query.get('statuses') ?? '')].flat().filter(Boolean);
  const criteria = call.query.get('searchCriteria') ?? '';
  const found = recipientRecords(vaultOf(call), findCampaign(call)).filter(
    ({ email, status }) => (!statuses.length || statuses.includes(status)) && hasWords(criteria, () => [email]),
  );
  return pageOf(call, found, (one) => one);
}

function removeRecipients(call: Call) {
  const vault = vaultOf(call);
  const campaign = findCampaign(call);
  const { removeAll, emailAddresses = [], recallMessagesSent, recallMessage = '' } = call.body;
  const removed = new Set<string>(
    removeAll ? campaign.recipients : emailAddresses.map((address: string) => mainAddress(call, address)),
  );
  if (recallMessagesSent)
    for (const message of copiesOf(vault, campaign))
      if (removed.has(message.to[0]!)) recall(vault, message, visitOf(call), recallMessage, true);
  campaign.recipients = campaign.recipients.filter((one) => !removed.has(one));
}

/** Quotes a value. An apostrophe keeps a spreadsheet from running it as a formula. */
const csvValue = (text: string) => `"${/^[=@+\-\t\r]/.test(text) ? "'" : ''}${text.replaceAll('"', '""')}"`;

function createReport(call: Call) {
  const vault = vaultOf(call);
  const campaign = findCampaign(call);
  const startTime = new Date().toISOString();
  const lines = recipientRecords(vault, campaign).map(({ email, status, date = '' }) =>
    [email, status, date].map(csvValue).join(),
  );
  const content = Buffer.from(['Email,Status,Date', ...lines, ''].join('\r\n'));
  const fileName = `Report ${campaign.reports.length + 1}.csv`;
  const { guid } = addFile(vault, {
    ...{ fileName, size: content.length, chunks: [content] },
    ...{ uploadedBy: call.user.emailAddress, uploadDate: startTime },
  });
  campaign.reports.unshift({ name: fileName, startTime, fileGuid: guid });
}

export const campaignRoutes: Routes = {
  'GET /campaigns/search': search,
  'POST /campaigns': (call) => {
    const { name = '', description = '', mode = 'Automatic' } = call.body;
    const { guid, templateGuid } = createCampaign(vaultOf(call), visitOf(call), { name, description, mode });
    return { campaignGuid: guid, templateMessageGuid: templateGuid };
  },
  'PUT /campaigns/{guid}': (call) => {
    const campaign = findCampaign(call);
    const { name = campaign.name, description = campaign.description } = call.body;
    Object.assign(campaign, { name, description });
  },
  'POST /campaigns/{guid}/start': (call) => {
    const campaign = findCampaign(call);
    if (!campaign.recipients.length) throw new Refusal('800', 'This campaign has no recipients.');
    startCampaign(vaultOf(call), campaign, visitOf(call));
  },
  'POST /campaigns/{guid}/stop': (call) => {
    const campaign = findCampaign(call);
    if (statusOf(campaign) !== 'InProgress') throw new Refusal('800', 'This campaign is not running.');
    Object.assign(campaign, { isStopped: true, heldStatus: undefined } satisfies Partial<Campaign>);
  },
  'POST /campaigns/{guid}/report': createReport,
  'GET /campaigns/{guid}/tracking': summary,
  'GET /campaigns/{guid}/recipients': searchRecipients,
  'POST /campaigns/{guid}/recipients': (call) => {
    const campaign = findCampaign(call);
    const added = (call.body.emailAddresses ?? []).map((address: string) => mainAddress(call, address));
    campaign.recipients = [...new Set([...campaign.recipients, ...added])];
  },
  'DELETE /campaigns/{guid}/recipients': removeRecipients,
  'GET /campaigns/reports': (call) => {
    const { reports } = findCampaign(call, call.query.get('campaignGuid'));
    return pageOf(call, reports, ({ name, startTime, fileGuid }) => ({
      ...{ name, startTime, reportAttachmentGuid: fileGuid },
      status: isProcessing(startTime) ? 'NotStarted' : 'Completed',
    }));
  },
};
