import { embedding, platformFlags } from '../platform/platformFlags';

/** Whether this is a top-level browser page, the only case in which the URL path selects the portal. */
export const isRegularWeb = (): boolean => embedding.mode === 'regular' && platformFlags.platform === 'web';

/** The portal code: the first segment of the URL path. */
export const servicecode = (): string | false =>
  isRegularWeb() && (globalThis.location?.pathname.split('/')[1] || false);
