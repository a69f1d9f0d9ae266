import { account } from './account';

/** Per-user flags stored by the service, such as which tips were seen. A flag can be set but not cleared. */
export const userSettingsHelper = {
  getSetting: (name: string): Promise<boolean> =>
    new Promise((resolve) => {
      account.getUserExtensions((answer) => {
        const mark = answer.responseStatus ? undefined : answer.extensions?.find((one) => one.name === name);
        resolve(String(mark?.value) === 'true');
      });
    }),

  saveSetting: (name: string): Promise<void> =>
    new Promise((resolve) => {
      account.setSingleUserExtensions({ name, value: true }, () => resolve());
    }),
};
