import { App } from '../app/App';
import '../app/preferences';
import { vent } from '../base/bus';
import { account } from './account';
import { contacts } from './contacts';
import { registration } from './registration';
import { Data, userSettings } from './userSettings';

const services = [registration, account, userSettings, contacts];

/** Forgets who the signed-in user is. */
function cleanUserSettings(): void {
  Data.settings = undefined;
  App.setPref({ usersettings: false });
}

/** Everything about the user's account. */
export const ServiceUser = {
  ...registration,
  ...account,
  ...userSettings,
  ...contacts,
  Data,
  cleanUserSettings,

  bind(): void {
    for (const one of services) one.bind();
    vent.on('api:clean:user:settings', cleanUserSettings);
  },

  unbind(): void {
    for (const one of services) one.unbind();
    vent.off('api:clean:user:settings', cleanUserSettings);
  },
};
