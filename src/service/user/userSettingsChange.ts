import { escapeHtml } from '#base/html/markup';
import { allowedTags, striptags } from '#base/html/striptags';
import { striptagsFromName } from '#base/html/striptagsFromName';
import { type OperationEvents, operation, service } from '../transport/operation';

/** Only the changed settings. */
export interface UserSettingsChange {
  firstName?: string;
  lastName?: string;
  language?: string;
  autoRetrieveMessage?: boolean;
  outOfOfficeEnabled?: boolean;
  outOfOfficeMessage?: string;
  includeSignatureOnReplyForward?: boolean;
  signatureHtml?: string;
  pushNotificationEvents?: string[];
  inAppNotificationEvents?: string[];
  emailNotificationEvents?: string[];
  enableWebApp?: boolean;
}

const changeOperations = {
  updateUserSettings: operation<object>()('api:update:user:settings', (change: UserSettingsChange) => ({
    method: 'PUT',
    path: '/user/settings',
    json: cleaned(change),
  })),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof changeOperations> {}
}

/** What is no markup in a text that may have some: the bracket of "Name <name@example.com>", the "&" of a link. */
const plainSigns = new RegExp(`&(?!#?\\w+;)|<(?!/?(?:${allowedTags.join('|')})[\\s/>])`, 'gi');

/** Strips tags from the names, and sanitises the HTML of the signature and the out-of-office message, which is typed. */
export function cleaned(change: UserSettingsChange): UserSettingsChange {
  const clean = { ...change };
  for (const name of ['firstName', 'lastName'] as const) if (clean[name]) clean[name] = striptagsFromName(clean[name]);
  const { signatureHtml, outOfOfficeMessage } = clean;
  if (signatureHtml) clean.signatureHtml = striptags(signatureHtml);
  if (outOfOfficeMessage) clean.outOfOfficeMessage = striptags(outOfOfficeMessage.replace(plainSigns, escapeHtml));
  return clean;
}

/** Separate from `userSettings` because it imports the HTML sanitiser, which the sign-in page does not need. */
export const userSettingsChange = service(changeOperations);
