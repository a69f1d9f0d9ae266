import { App } from '#app/App';
import type { UserSettings } from '#app/portal/portalSettings';
import type { Answer } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { ServiceUser } from '#service/user/ServiceUser';
import { keepSavedSettings } from '#service/user/userSettings';
import { cleaned, type UserSettingsChange } from '#service/user/userSettingsChange';

/** The settings that are also kept in the preferences. */
const preferenceNames = [
  'firstName',
  'lastName',
  'emailNotificationEvents',
  'pushNotificationEvents',
  'inAppNotificationEvents',
];

/** Sends a change. Only if the service accepts it, the cached settings and the preferences take the values as sent. */
export async function saveSettings(change: UserSettingsChange): Promise<Answer<object>> {
  const answer = await askRenewing<object>((callback) => ServiceUser.updateUserSettings(change, callback));
  const user = ServiceUser.Data.settings;
  if (answer.responseStatus || !user) return answer;
  const sent = cleaned(change);
  App.setPref(Object.fromEntries(Object.entries(sent).filter(([name]) => preferenceNames.includes(name))));
  if (sent.language) App.setPref({ userLanguage: sent.language });
  keepSavedSettings(asUserSettings(sent, user));
  return answer;
}

/** The request is flat, but the record nests the automatic reply and the automatic retrieval. */
function asUserSettings(change: UserSettingsChange, { outOfOffice }: UserSettings): UserSettings {
  const { outOfOfficeEnabled: enabled, outOfOfficeMessage: message, autoRetrieveMessage, ...rest } = change;
  const settings: UserSettings = rest;
  if (autoRetrieveMessage !== undefined) settings.autoRetrieveMessage = { enabled: autoRetrieveMessage };
  if (enabled !== undefined || message !== undefined)
    settings.outOfOffice = {
      enabled: enabled ?? outOfOffice?.enabled ?? false,
      message: message ?? outOfOffice?.message ?? '',
    };
  return settings;
}
