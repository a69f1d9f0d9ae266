import { vent } from '#base/bus';

/** Marks that the service keeps for the user, such as which tips were seen. A mark can be set, never taken back. */
export const userSettingsHelper = {
  getSetting: (name: string): Promise<boolean> =>
    new Promise((resolve) => {
      vent.pub('api:get:user:extensions', (answer) => {
        const mark = answer.responseStatus ? undefined : answer.extensions?.find((one) => one.name === name);
        resolve(String(mark?.value) === 'true');
      });
    }),

  saveSetting: (name: string): Promise<void> =>
    new Promise((resolve) => {
      vent.pub('api:set:single:user:extensions', { name, value: true }, () => resolve());
    }),
};
