import { messageSearch } from './messageSearch';
import { oneMessage } from './oneMessage';

const services = [messageSearch, oneMessage];

/** Lists messages, opens, writes and sends them. */
export const ServiceMessage = {
  ...messageSearch,
  ...oneMessage,

  bind(): void {
    for (const one of services) one.bind();
  },

  unbind(): void {
    for (const one of services) one.unbind();
  },
};
