import { striptags } from '#base/html/striptags';
import { striptagsFromName } from '#base/html/striptagsFromName';
import { type OperationEvents, operation, service } from '../transport/operation';

/** What the user changed, and nothing else. */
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

/** Names are plain text; the other two are HTML that the user wrote or pasted. */
function cleaned(change: UserSettingsChange): UserSettingsChange {
  const clean = { ...change };
  for (const name of ['firstName', 'lastName'] as const) if (clean[name]) clean[name] = striptagsFromName(clean[name]);
  for (const html of ['signatureHtml', 'outOfOfficeMessage'] as const)
    if (clean[html]) clean[html] = striptags(clean[html]);
  return clean;
}

/** Apart from the settings themselves, for it brings the sanitiser, which no visitor needs. */
export const userSettingsChange = service(changeOperations);
