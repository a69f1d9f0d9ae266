import { account } from './account';
import { contacts } from './contacts';
import { registration } from './registration';
import { cleanUserSettings, Data, userSettings } from './userSettings';
import { userSettingsChange } from './userSettingsChange';

const services = [registration, account, userSettings, userSettingsChange, contacts];

/** All operations on the user's account. */
export const ServiceUser = {
  ...registration,
  ...account,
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
