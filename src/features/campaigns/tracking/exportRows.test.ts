/*
 * Checks the campaign tracking export from the request to the CSV text: the file name, the rows
 * for a message and for a document, and the recipients who lack an event. The cases share one
 * campaign and three recipients, who also serve as events, since a recipient's status is matched
 * like a tracking type.
 */
import { expect, it } from 'vitest';
import { csvText } from '#view/createCsvDownload';
import type { Campaign } from '../store/Campaign';
import { type ExportedEvent, exportName, exportRows } from './exportRows';

/**
 * The message's own guid `t` differs from the guids `m-1` and `m-2` of the copies, so a row shows
 * which of them it took.
 */
const campaign = { guid: 'c', name: 'Spring', message: { guid: 't', subject: 'News' } } as Campaign;
const recipients = [
  { email: 'new@x.example', status: 'NotSent' },
  { email: 'Ann@x.example', status: 'MessageSent', messageGuid: 'm-1' },
  { email: 'bob@x.example', status: 'MessageSent', messageGuid: 'm-2' },
];
const source = (events: ExportedEvent[]) => ({ campaign, recipients, events, baseUrl: 'https://x.example/acme/' });
const attachment = { guid: 'f', type: 'ESignature' };
const download = { trackingType: 'AttachmentDownloaded', ownerUserEmail: 'ann@X.example', attachmentGuid: 'f1' };

it.each([
  [{}, 'MessageTracking_ALL'],
  [{ type: 'MessageSent', topTitle: 'Sent', isExclusive: true }, 'MessageTracking_NotSent'],
  [{ type: 'ReminderSent', topTitle: 'Reminded', attachment }, 'AttachmentTracking_Reminded'],
] as const)('names the export %j', (request, name) => {
  expect(exportName(request)).toBe(name);
});

it('writes the recipients who were sent the message, with their addresses and links', () => {
  const text = csvText(exportRows({ type: 'MessageSent' }, source(recipients)));
  expect(text.split('\r\n').slice(0, 2)).toEqual([
    'CampaignName,CampaignDescription,CampaignGuid,UserEmail,TrackingType,Date,MessageGuid,MessageSubject,MessageLink,ClientName,ClientVersion,IPAddress',
    '"Spring","","c","Ann@x.example","MessageSent","","m-1","News","https://x.example/acme/#m/s/v/m-1","","",""',
  ]);
});

it('tells a recipient without a copy by the address of the row', () => {
  const sent = { email: 'cleo@x.example', status: 'MessageSent' };
  // Without a message guid the address falls back to the row's own `email`. The exclusive export
  // then finds that address among the actors and leaves nobody.
  const of = { ...source([sent]), recipients: [sent] };
  expect(exportRows({ type: 'MessageSent' }, of)).toMatchObject([{ UserEmail: 'cleo@x.example' }]);
  expect(exportRows({ type: 'MessageSent', isExclusive: true }, of)).toEqual([]);
});

it("links a document's events to the document", () => {
  expect(exportRows({ attachment }, source([download]))).toMatchObject([
    { MessageGuid: 't', RecipientEmail: 'ann@X.example', AttachmentLink: 'https://x.example/acme/#d/_/v/f1' },
  ]);
});

it('lists those without an event, in any letter case and with the fields of all rows', () => {
  // Bob's row has a `messageGuid` and the row before it has none, so that one must get an empty
  // field.
  const rows = exportRows({ type: 'AttachmentDownloaded', isExclusive: true, attachment }, source([download]));
  expect(csvText(rows)).toBe(
    'email,status,messageGuid\r\n"new@x.example","NotSent",""\r\n"bob@x.example","MessageSent","m-2"\r\n',
  );
});
