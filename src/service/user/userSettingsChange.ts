import { striptags } from '#base/html/striptags';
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

/** Strips tags from the names, and sanitises the HTML of the signature and the out-of-office message. */
export function cleaned(change: UserSettingsChange): UserSettingsChange {
  const clean = { ...change };
  for (const name of ['firstName', 'lastName'] as const) if (clean[name]) clean[name] = striptagsFromName(clean[name]);
  for (const html of ['signatureHtml', 'outOfOfficeMessage'] as const)
    if (clean[html]) clean[html] = striptags(clean[html]);
  return clean;
}

/** Separate from `userSettings` because it imports the HTML sanitiser, which the sign-in page does not need. */
export const userSettingsChange = service(changeOperations);
