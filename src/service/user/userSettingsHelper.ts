import { userExtensions } from './userExtensions';

/** Per-user flags stored by the service, such as which tips were seen. A flag can be set but not cleared. */
export const userSettingsHelper = {
  getSetting: (name: string): Promise<boolean> =>
    new Promise((resolve) => {
      userExtensions.getUserExtensions((answer) => {
        const mark = answer.responseStatus ? undefined : answer.extensions?.find((one) => one.name === name);
        resolve(String(mark?.value) === 'true');
      });
    }),

  saveSetting: (name: string): Promise<void> =>
    new Promise((resolve) => {
      userExtensions.setSingleUserExtensions({ name, value: true }, () => resolve());
    }),
};
