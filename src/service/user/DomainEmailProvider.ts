import { portalLookup } from '../portal/portalLookup';

/** Whether the name of the address's mail server contains `host`. False if the lookup fails. */
export const DomainEmailProvider = (address: string, host: string): Promise<boolean> =>
  new Promise((resolve) => {
    portalLookup.publicGetEmailProvider(address, (answer) => {
      resolve(!answer.responseStatus && Boolean(answer.hostname?.includes(host)));
    });
  });
