import { messageSearch } from './messageSearch';
import { oneMessage } from './oneMessage';

const services = [messageSearch, oneMessage];

/** All operations on messages. */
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
