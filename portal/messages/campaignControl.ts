import { findPortal } from '../portals.ts';
import { type Call, Refusal, type Routes } from '../routes.ts';
import { petra } from '../samples/cast.ts';
import { mainAddress } from '../vault/addresses.ts';
import { addEnclosure } from '../vault/arrival.ts';
import { retrieve } from '../vault/delivery.ts';
import { note, type Visit } from '../vault/events.ts';
import { type Campaign, dashed, type Message, type Vault, vaultOf } from '../vault/Vault.ts';
import { readFile } from './arrivals.ts';
import { copiesOf, createCampaign, startCampaign } from './campaigns.ts';

type Act = (vault: Vault, copy: Message, visit: Visit) => void;

const onFiles =
  (type: string): Act =>
  (vault, copy, visit) => {
    for (const guid of copy.fileGuids) note(vault, visit, type, { file: vault.files.get(guid) });
  };

const acts: Record<string, Act> = {
  read(vault, message, visit) {
    if (message.copies.get(visit.actor)?.isRetrieved) return;
    note(vault, visit, 'MessageReviewed', { message });
    retrieve(vault, message, visit);
  },
  print: (vault, message, visit) => note(vault, visit, 'MessagePrinted', { message }),
  preview: onFiles('AttachmentPreviewed'),
  download: onFiles('AttachmentDownloaded'),
};

const visitBy = (actor: string): Visit => ({
  actor,
  date: new Date().toISOString(),
  clientName: 'WebApp',
  clientVersion: '7.20',
  ipAddress: '192.0.2.17',
});

const addressesOf = (call: Call, recipients: string[] | number): string[] =>
  typeof recipients === 'number'
    ? Array.from({ length: recipients }, (_, index) => `r${index + 1}@bulk.example`)
    : recipients.map((address) => mainAddress(call, address));

function findOrCreate(vault: Vault, { guid, owner = petra }: { guid?: string; owner?: string }): Campaign {
  const campaign = guid ? vault.campaigns.get(dashed(guid)) : createCampaign(vault, visitBy(owner));
  if (!campaign) throw new Refusal('928', 'There is no such campaign.');
  return campaign;
}

/** Creates a campaign, or changes the one with this `guid`. */
async function arrange(call: Call) {
  const vault = vaultOf({ ...call, portal: findPortal('acme')! });
  const campaign = findOrCreate(vault, call.body);
  const { name = campaign.name, recipients, files = [], status, acts: counts = {} } = call.body;
  const template = vault.messages.get(campaign.templateGuid)!;

  campaign.name = name;
  if (recipients !== undefined) campaign.recipients = addressesOf(call, recipients);
  for (const file of files.map(readFile)) addEnclosure(vault, template, { ...file, data: await file.data });
  if (status && status !== 'NotStarted') startCampaign(vault, campaign, visitBy(campaign.owner));
  if (status) campaign.heldStatus = status;

  const copies = copiesOf(vault, campaign);
  for (const [actName, act] of Object.entries(acts))
    for (const copy of copies.slice(0, counts[actName] ?? 0)) act(vault, copy, visitBy(copy.to[0]!));
  return { campaignGuid: campaign.guid, templateMessageGuid: campaign.templateGuid };
}

export const campaignControlRoutes: Routes = { 'POST /campaigns': arrange };
