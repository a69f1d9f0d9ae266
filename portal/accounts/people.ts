import { randomUUID } from 'node:crypto';
import type { UserSettings } from '#app/portal/portalSettings';
import type { Portal } from '../portals.ts';
import type { World } from '../World.ts';

export interface Person {
  guid: string;
  emailAddress: string;
  firstName: string;
  lastName: string;
  password: string;
  group: 'Professional' | 'Guest';
  isAdmin: boolean;
  /** Codes of the portals that know this person. */
  portals: string[];
  /** Invited people have not registered yet, pending ones have not confirmed their registration. */
  state: 'Enabled' | 'Disabled' | 'Invited' | 'Pending';
  aliases: Array<{ emailAddress: string; status: 'Confirmed' | 'Passive' | 'Pending' }>;
  /** Small values that clients keep with the account. */
  extensions: Array<{ name: string; value: unknown; isPublic: boolean }>;
  /** What the person chose; address, name and group are told above. */
  settings: Omit<UserSettings, 'emailAddress' | 'firstName' | 'lastName' | 'userGroup' | 'timestamp'>;
  isPasswordExpired?: boolean;
  /** The outside account that the person signed in with last. */
  provider?: string;
  /** A code that the sender agreed on with this recipient, wanted at registration. */
  recipientCode?: string;
  /** Drawn or uploaded pictures that replace the default ones. */
  signature?: Buffer;
  initials?: Buffer;
}

const notices = ['MessageSent', 'AttachmentEsignSent', 'AttachmentEsigned', 'AttachmentEsignDeclined'];

/** Anybody may be written to: an address alone makes an invited guest. */
export const newPerson = (known: Partial<Person> & { emailAddress: string }): Person => ({
  guid: randomUUID(),
  firstName: '',
  lastName: '',
  password: '',
  group: 'Guest',
  isAdmin: false,
  portals: ['acme'],
  state: 'Invited',
  aliases: [],
  extensions: [],
  settings: {
    language: 'en',
    signatureHtml: '',
    includeSignatureOnReplyForward: false,
    autoRetrieveMessage: { enabled: false },
    outOfOffice: { enabled: false, message: '' },
    pushNotificationEvents: [...notices],
    inAppNotificationEvents: [...notices],
    emailNotificationEvents: [...notices],
    allowedTrackingEvents: [
      'MessageSent',
      'MessageReviewed',
      'MessageRecalled',
      'MessageReplied',
      'MessageForwarded',
      'MessagePrinted',
      'MessageDeleted',
      'AttachmentSent',
      'AttachmentPreviewed',
      'AttachmentDownloaded',
      'AttachmentPrinted',
      'AttachmentEsignSent',
      'AttachmentEsigned',
      'AttachmentEsignDeclined',
    ],
    enableWebApp: true,
  },
  ...known,
});

export function addPerson({ people }: World, known: Parameters<typeof newPerson>[0]): Person {
  const person = newPerson(known);
  people.push(person);
  return person;
}

/** Finds somebody by the own address or a confirmed alias, letter case ignored; with a portal, only who it knows. */
export function findPerson({ people }: World, emailAddress: unknown, portal?: Portal): Person | undefined {
  const address = addressOf(emailAddress);
  return people.find(
    (one) =>
      (!portal || one.portals.includes(portal.code)) &&
      (one.emailAddress === address ||
        one.aliases.some((alias) => alias.status === 'Confirmed' && alias.emailAddress === address)),
  );
}

/** The form in which the service keeps addresses. */
export const addressOf = (typed: unknown): string => `${typed ?? ''}`.trim().toLowerCase();
