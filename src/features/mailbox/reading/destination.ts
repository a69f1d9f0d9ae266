import { App } from '#app/App';
import type { MailAccount } from '#app/routing/route';
import { isSameGuid } from '#base/guid';
import { isSameAddress } from '#base/isSameAddress';
import { currentFolder } from '#list/loading/folderFilter';
import { ownAddress } from '#service/session/storedSession';
import { guidOf } from '../mail/carried';
import type { OutsideMailRecord } from '../mail/MailProvider';
import { isOwnCode, type OwnPortal } from '../mail/mailRow';
import { ownPortal } from '../mail/storedRows';

export interface Reader extends OwnPortal {
  emailAddress: string;
  /** The route key of the open folder. */
  folder: string;
  /** The address of the connected Microsoft account. */
  outlookAddress?: string;
  isCalendarEventEnabled: boolean;
}

export const currentReader = (): Reader => ({
  ...ownPortal(),
  emailAddress: ownAddress() ?? '',
  folder: currentFolder(),
  outlookAddress: App.outlookController?.profile?.mail ?? undefined,
  isCalendarEventEnabled: App.portalPermissionsManager.isCalendarEventEnabled,
});

/** What opening a mail leads to. */
export interface Destination {
  /** The secure message that opens instead of the mail. */
  messageGuid?: string | undefined;
  /** The mail announces an item of another portal. */
  needsLogin?: boolean;
}

type Rule = (mail: OutsideMailRecord, reader: Reader) => Destination;

/** The folders of sent mails: Outlook's and Gmail's. */
const sentFolders = ['sent items', 'SENT'];

/** A link that was made for somebody else opens only from the sent mails. */
const byLink: Rule = ({ carried: { link } }, reader) => {
  if (!link) return {};
  if (!isOwnCode(link.portalCode, reader)) return { needsLogin: true };
  const isForOther = link.recipient && !isSameAddress(link.recipient, reader.emailAddress);
  return isForOther && !sentFolders.includes(reader.folder) ? {} : { messageGuid: link.guid };
};

// --- Gmail ---

function concernsReader({ toRecipients, displayName, carried }: OutsideMailRecord, { emailAddress }: Reader): boolean {
  return (
    !toRecipients ||
    toRecipients.some((party) => isSameAddress(party.emailAddress?.address, emailAddress)) ||
    displayName.toLowerCase().includes(emailAddress.toLowerCase()) ||
    isSameAddress(carried.markers.owner, emailAddress)
  );
}

const byHeaders: Rule = (mail, reader) => {
  const { message, portal } = mail.carried.markers;
  if (!message || !portal) return {};
  if (!isSameGuid(portal, reader.penGuid)) return { needsLogin: true };
  return concernsReader(mail, reader) ? { messageGuid: guidOf(message) } : {};
};

// --- Outlook ---

const byMetaMarkers: Rule = ({ carried: { link, markers } }, { penGuid }) =>
  !link && !markers.isQuoted && isSameGuid(markers.portal, penGuid) ? { messageGuid: guidOf(markers.message) } : {};

/** The first rule that finds a message decides. */
const rules = {
  google: [byHeaders, byLink],
  outlook: [byLink, byMetaMarkers],
};

export function destinationOf(mail: OutsideMailRecord, prefix: MailAccount, reader: Reader): Destination {
  let needsLogin = false;
  for (const rule of rules[prefix]) {
    const destination = rule(mail, reader);
    needsLogin ||= destination.needsLogin === true;
    if (destination.messageGuid) return { messageGuid: destination.messageGuid, needsLogin };
  }
  return { needsLogin };
}

/** Whether the mail's page shows the meeting that the mail is about. */
export function showsMeeting(mail: OutsideMailRecord, prefix: MailAccount, reader: Reader): boolean {
  const { carried, meetingMessageType, senderAddress } = mail;
  if (!carried.calendar || prefix === 'google') return carried.calendar !== undefined;
  const isOwnDecline = meetingMessageType === 'meetingDeclined' && isSameAddress(senderAddress, reader.outlookAddress);
  return reader.isCalendarEventEnabled && !isOwnDecline;
}
