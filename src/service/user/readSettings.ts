import type { UserSettings } from '#app/portal/portalSettings';
import { vent } from '#base/bus';
import type { Answer } from '../transport/answer';
import { askRenewing } from '../transport/ask';
import { ServiceUser } from './ServiceUser';

/** Asks the service, also if the settings are cached. The answer has replaced `ServiceUser.Data.settings` by then. */
export const readSettings = (): Promise<Answer<UserSettings>> =>
  askRenewing((callback) => {
    vent.once('api:get:user:settings:complete', callback);
    ServiceUser.getUserSettings();
  });
