import { account } from './account';
import { aliasConfirmation } from './aliasConfirmation';
import { contacts } from './contacts';
import { registration } from './registration';
import { userExtensions } from './userExtensions';
import { cleanUserSettings, Data, userSettings } from './userSettings';
import { userSettingsChange } from './userSettingsChange';

const services = [registration, account, aliasConfirmation, userExtensions, userSettings, userSettingsChange, contacts];

/** All operations on the user's account. */
export const ServiceUser = {
  ...registration,
  ...account,
  ...aliasConfirmation,
  ...userExtensions,
  ...userSettings,
  ...userSettingsChange,
  ...contacts,
  Data,
  cleanUserSettings,

  bind(): void {
    for (const one of services) one.bind();
  },

  unbind(): void {
    for (const one of services) one.unbind();
  },
};
