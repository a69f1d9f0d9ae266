import { randomUUID } from 'node:crypto';
import type { UserSettings } from '#app/portal/portalSettings';
import type { Portal } from '../portals.ts';
import type { World } from '../World.ts';

export interface Person {
  guid: string;
  emailAddress: string;
  /** The address as the person once typed it. Messages and files repeat its capital letters, and the account does not. */
  typedAddress?: string;
  firstName: string;
  lastName: string;
  password: string;
  group: 'Professional' | 'Guest';
  isAdmin: boolean;
  /** Codes of the portals that this person belongs to. */
  portals: string[];
  /** "Invited": not registered yet. "Pending": registered, but not yet confirmed. */
  state: 'Enabled' | 'Disabled' | 'Invited' | 'Pending';
  aliases: Array<{ emailAddress: string; status: 'Confirmed' | 'Passive' | 'Pending' }>;
  /** Name-value pairs that clients store on the account. */
  extensions: Array<{ name: string; value: unknown; isPublic: boolean }>;
  /** The user's settings, without the fields that are stored above. */
  settings: Omit<UserSettings, 'emailAddress' | 'firstName' | 'lastName' | 'userGroup' | 'timestamp'>;
  isPasswordExpired?: boolean;
  /** The external provider that the person last signed in with. */
  provider?: string;
  /** A code agreed between the sender and this recipient, required at registration. */
  recipientCode?: string;
  /** Drawn or uploaded images that replace the generated ones. */
  signature?: Buffer;
  initials?: Buffer;
}

const notices = ['MessageSent', 'AttachmentEsignSent', 'AttachmentEsigned', 'AttachmentEsignDeclined'];

/** Creates a person. The defaults describe an invited guest, so an address is enough. */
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

/** Finds a person by main address or confirmed alias, ignoring case. With `portal`, searches only its members. */
export function findPerson({ people }: World, emailAddress: unknown, portal?: Portal): Person | undefined {
  const address = addressOf(emailAddress);
  return people.find(
    (one) =>
      (!portal || one.portals.includes(portal.code)) &&
      (one.emailAddress === address ||
        one.aliases.some((alias) => alias.status === 'Confirmed' && alias.emailAddress === address)),
  );
}

/** Normalizes an email address for storage and comparison. */
export const addressOf = (typed: unknown): string => `${typed ?? ''}`.trim().toLowerCase();
