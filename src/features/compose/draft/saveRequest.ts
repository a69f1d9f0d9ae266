import type { Html } from '#base/html/markup';
import { withPicturesOf } from '#base/html/pictures';
import { isSameAddress } from '#base/isSameAddress';
import type { ComposeOptions } from '#model/messages/ComposeOptions';
import type { MessageRecord } from '#service/messages/MessageRecord';
import { asAnswer } from '#service/transport/parseAnswer';
import {
  normalize,
  type SaveMessageRequest,
  type SaveOptions,
  storedOptions,
} from '#widgets/drafts/SaveMessageRequest';
import { addressesOf, type Draft } from './Draft';

/**
 * The security options that the message is saved and sent with. A reply or forward inherits its parent's, and keeps
 * them when it is reopened; any other message takes the sheet's.
 */
export function optionsOf(
  { parentGuid, originalMessage }: Pick<Draft, 'parentGuid' | 'originalMessage'>,
  sheet: ComposeOptions | undefined,
  isTrackingEnabled: boolean,
): SaveOptions {
  if (parentGuid && originalMessage) return storedOptions(originalMessage);
  if (sheet) return normalize({ ...sheet, expiryDate: sheet.expiryDate ?? undefined });
  if (originalMessage) return { ...storedOptions(originalMessage), expiryGroup: 'Always' };
  return normalize({
    allowReply: true,
    allowForward: true,
    allowTracking: isTrackingEnabled,
    shareTracking: isTrackingEnabled,
  });
}

/** The stored draft with what the request would save. */
export function withRequest(
  stored: MessageRecord,
  { subject, body, recipients, options }: SaveMessageRequest,
): MessageRecord {
  const { expiryDate, expiryGroup, ...messageOptions } = options;
  const known = [...stored.to, ...stored.cc, ...stored.bcc];
  const people = (addresses: string[]) =>
    addresses.map((email) => known.find((person) => isSameAddress(person.email, email)) ?? { email, name: email });
  return {
    ...stored,
    subject,
    // it came from the editor, which sanitises it again
    body: withPicturesOf(body, stored.body ?? '') as Html,
    bodyFormat: 'HTML',
    to: people(recipients.to),
    cc: people(recipients.cc),
    bcc: people(recipients.bcc),
    messageOptions: asAnswer(messageOptions),
    expiryDate,
    expiryGroup,
  };
}

export const withQuote = (body: string, quote: Draft['quote']): string =>
  quote ? `${body}<br/><br/><hr class="vp-extra"/><div class="vp-quote"><br/>${quote}</div>` : body;

export function saveRequestOf(draft: Draft, body: string, options: SaveOptions): SaveMessageRequest {
  const { guid, subject, to, cc, bcc, quote } = draft;
  return {
    messageGuid: guid,
    subject,
    recipients: { to: addressesOf(to), cc: addressesOf(cc), bcc: addressesOf(bcc) },
    body: withQuote(body, quote),
    bodyFormat: 'HTML',
    options,
  };
}
