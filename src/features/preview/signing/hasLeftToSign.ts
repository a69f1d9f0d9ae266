import { browserStorage } from '#base/storage/Items';

/** The item of the session storage that holds what the user was about to sign when they went to the identity proxy. */
export const pendingSignatureKey = 'pending-signature';

/** Whether this tab was sent to the proxy for a signature, and nobody has signed in on it since. */
export const hasLeftToSign = (): boolean => Boolean(browserStorage('sessionStorage')?.getItem(pendingSignatureKey));
