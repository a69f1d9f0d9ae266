/*
 * Gathers the simulated providers' areas into one list and adds Microsoft's authorize page, which
 * signs people in to their Outlook mailbox.
 */
import type { Area } from '../routes.ts';
import { authorizeRoutes } from './authorize.ts';
import { googleAreas } from './google/googleAreas.ts';
import { graphAreas } from './graph/graphAreas.ts';
import { otherAreas } from './otherProviders.ts';

/** The simulated outside providers. Each route checks its own bearer token. */
export const outsideAreas: Area[] = [
  ...googleAreas,
  ...otherAreas,
  ...graphAreas,
  {
    address: /^\/outside\/microsoft(?=\/)/,
    open: authorizeRoutes('/common/oauth2/authorize', 'outlook', 'Connect your Microsoft account'),
    // Puts a refusal into the `error` and `error_description` fields that OAuth clients read.
    refuse: ({ errorCode, message }) => ({ error: errorCode, error_description: message }),
  },
];
