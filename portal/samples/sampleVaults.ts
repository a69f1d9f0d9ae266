/*
 * Fills the vaults of two sample portals. The messages of the other sample modules arrive first,
 * then labels are laid over them, and then campaigns are created, started and read as if by real
 * users. Messages, labels and campaigns are found through guids derived from keys and names, so a
 * renamed key has to be changed in the labels too. At the end the collected unannounced events are
 * dropped in both vaults.
 */
import { makeFile } from '../bytes/makeFile.ts';
import { createCampaign, startCampaign } from '../messages/campaigns.ts';
import { arrive } from '../vault/arrival.ts';
import { open } from '../vault/delivery.ts';
import { note, type Visit } from '../vault/events.ts';
import { addFile } from '../vault/files.ts';
import { addLabel, inboxOf } from '../vault/labels.ts';
import { attach, createVault, guidFrom, type Vault } from '../vault/Vault.ts';
import { agreements, forSignature } from './agreements.ts';
import { adele, bruno, gustav, mabel, noor, petra, tamsin, yannick } from './cast.ts';
import { circular } from './circular.ts';
import { clientMessages } from './clients.ts';
import { closedMessages } from './closed.ts';
import { manyFiles } from './manyFiles.ts';
import { officeMessages } from './office.ts';
import { previews } from './previews.ts';
import { putAwayMessages } from './putAway.ts';
import { signingStates } from './signingStates.ts';
import { ago } from './time.ts';

/** Sample labels and their messages. With `isMoved`, the messages lose the inbox label. */
const labels: Array<{ owner: string; name: string; parent?: string; messages: string[]; isMoved?: boolean }> = [
  {
    owner: petra,
    name: 'Clients',
    messages: ['boiler', 'cider-quarter', 'trip-money', 'orchard-answer', 'inheritance'],
  },
  { owner: petra, name: 'Cider press', parent: 'Clients', messages: ['invoice-question', 'vat-german'], isMoved: true },
  { owner: petra, name: 'To answer', messages: ['boiler', 'cider-quarter', 'trip-money', 'pupil-file'] },
  { owner: petra, name: 'Empty so far', messages: [] },
  { owner: gustav, name: 'Clocks', messages: ['inheritance-answer', 'will', 'valuation-fee'] },
  { owner: adele, name: 'Things that beep', messages: ['printer'] },
];

/**
 * Needs the messages in the vault already, because moved ones are taken out of an inbox that must
 * hold them by then.
 */
function fillLabels(vault: Vault): void {
  for (const { owner, name, parent, messages, isMoved } of labels) {
    const messageGuids = new Set(messages.map(guidFrom));
    // The owner is part of the hashed text, so two people can each have a label of the same name.
    // A parent's guid is computed from its name too, without looking the label up.
    const guidOf = (label: string) => guidFrom(`label ${label} of ${owner}`);
    addLabel(vault, owner, name, { guid: guidOf(name), parentGuid: parent && guidOf(parent), messageGuids });
    // Only the owner's inbox loses the message; other recipients keep it in theirs.
    if (isMoved) for (const guid of messageGuids) inboxOf(vault, owner).messageGuids.delete(guid);
  }
}

/**
 * Who did something and when, with the same client and address for every sample action.
 */
const visit = (actor: string, date: string): Visit => ({
  ...{ actor, date, clientName: 'WebApp', clientVersion: '7.20', ipAddress: '192.0.2.17' },
});

/** Adds three campaigns: one finished, one stopped and one not yet started. */
async function fillCampaigns(vault: Vault): Promise<void> {
  // Creates a campaign in Petra's name and writes the subject and body into its template message.
  // The name serves as the subject and as the source of the guid, so two campaigns must not share
  // one.
  const plan = (name: string, description: string, date: string, recipients: string[], body: string) => {
    const campaign = createCampaign(vault, visit(petra, date), { guid: guidFrom(name), name, description, recipients });
    Object.assign(vault.messages.get(campaign.templateGuid)!, { subject: name, body });
    return campaign;
  };
  const clients = [gustav, noor, tamsin, bruno, mabel, yannick];

  const ran = plan(
    'What changes in the new year',
    'The yearly letter to all clients',
    ago(48, '10:00'),
    clients,
    `<p>Dear clients,</p><p>three things change in January. None of them is bad, and one is nearly good.</p>
<p>Acme Advisers</p>`,
  );
  const name = 'Three changes.pdf';
  // The bytes are awaited here because the size and the single chunk below are taken from them.
  const data = await makeFile(name, ['1 Higher allowance', '2 Shorter form', '3 New envelope']).data;
  const facts = { fileName: name, size: data.length, chunks: [data], uploadedBy: petra, uploadDate: ago(48, '10:20') };
  const { guid } = addFile(vault, { guid: guidFrom('three changes'), ...facts });
  // Attached to the template before the start, because the loop below expects a file on each
  // message that the campaign sent.
  attach(vault, vault.messages.get(ran.templateGuid)!, guid);
  startCampaign(vault, ran, visit(petra, ago(47, '09:00')));
  // Plays the readers, one day after the start. Yannick is skipped and leaves his letter unread,
  // Bruno opens his without previewing the file, and Noor also prints hers. Drafts and messages
  // outside this campaign are passed over.
  for (const message of vault.messages.values()) {
    const reader = message.to[0];
    if (message.campaignGuid !== ran.guid || message.isDraft || !reader || reader === yannick) continue;
    const reading = visit(reader, ago(46, '12:00'));
    open(vault, message, reading, true);
    const file = vault.files.get(message.fileGuids[0]!);
    if (reader !== bruno) note(vault, reading, 'AttachmentPreviewed', { file });
    if (reader === noor) note(vault, reading, 'MessagePrinted', { message });
  }

  const stopped = plan(
    'Office closed on Monday',
    '',
    ago(29, '16:00'),
    [gustav, noor],
    '<p>We are closed on Monday.</p><p>No, we are not. Sorry.</p>',
  );
  startCampaign(vault, stopped, visit(petra, ago(29, '16:30')));
  // Set after the start, so that this campaign has been started as well as stopped.
  stopped.isStopped = true;

  // Created but never started, for the first three clients: Gustav, Noor and Tamsin.
  plan(
    'Summer hours',
    'Goes out when Wanda has decided about Fridays',
    ago(4, '11:00'),
    clients.slice(0, 3),
    '<p>In July and August we open at eight and close when it is too hot.</p>',
  );
}

/** The sample portals' messages and files. Identical on every start, except for the dates. */
export async function sampleVaults(): Promise<Map<string, Vault>> {
  const acme = createVault();
  const all = [
    clientMessages,
    officeMessages,
    closedMessages,
    agreements,
    manyFiles,
    circular,
    previews,
    putAwayMessages,
    signingStates,
  ];
  // `flatMap` calls all the builders before the first arrival, so their relative dates are
  // computed together. The arrivals are awaited one by one, which keeps them in list order, with a
  // message before the answer that follows it.
  for (const arrival of all.flatMap((messages) => messages())) await arrive(acme, arrival);
  fillLabels(acme);
  await fillCampaigns(acme);

  // A vault of its own. Gustav gets mail in both, matching his two portals in the sample people.
  const globex = createVault();
  await arrive(globex, {
    key: 'globex welcome',
    from: 'gero@globex.example',
    to: ['ines@globex.example', gustav],
    date: ago(3, '10:00'),
    subject: 'Welcome to Globex Works',
    body: '<p>Everything that you know from elsewhere is here too, only in another green.</p><p>Gero</p>',
  });
  await arrive(globex, {
    key: 'globex house rules',
    from: 'gero@globex.example',
    to: ['ines@globex.example'],
    date: ago(4, '10:00'),
    subject: 'House rules',
    body: '<p>Please sign. You will be asked once more who you are.</p><p>Gero</p>',
    files: [forSignature('House rules.pdf', ['The last one out waters the fern.'])],
  });
  // the samples are history, of which nobody is notified
  for (const { unannounced } of [acme, globex]) unannounced.events.length = 0;
  // The variable names become the keys of the map, so renaming a variable here renames the portal.
  return new Map(Object.entries({ acme, globex }));
}
