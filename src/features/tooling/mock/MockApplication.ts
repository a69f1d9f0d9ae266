import type { Application } from '#app/App';
import type { UserSettings } from '#app/portal/portalSettings';
import { Data } from '#service/user/userSettings';

declare module '#app/App' {
  interface Application {
    /** A field of the signed-in user's settings. Only in mock mode. */
    getServiceDataSetting?<Key extends keyof UserSettings>(key: Key): UserSettings[Key] | undefined;
  }
}

/** The members that mock mode adds to `App`, or replaces. */
export const MockApplication = {
  getServiceDataSetting: (key) => Data.settings?.[key],
  getPreferences() {
    const { emailAddress, inAppNotificationEvents, pushNotificationEvents } = Data.settings ?? {};
    return { emailAddress, inAppNotificationEvents, pushNotificationEvents };
  },
} satisfies Partial<Application>;
