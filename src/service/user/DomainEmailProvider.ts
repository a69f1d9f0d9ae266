import { vent } from '#base/bus';

/** Whether a provider with `host` in the name of its server receives the mail of an address; false when unknown. */
export const DomainEmailProvider = (address: string, host: string): Promise<boolean> =>
  new Promise((resolve) => {
    vent.pub('api:public:get:email:provider', address, (answer) => {
      resolve(!answer.responseStatus && Boolean(answer.hostname?.includes(host)));
    });
  });
