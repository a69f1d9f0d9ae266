import { App } from '../App';
import { Portal } from '../platform/Portal';

/** Whether this is a top-level browser page, the only case in which the URL path selects the portal. */
export const isRegularWeb = (): boolean => Portal.mode === 'regular' && App.platform === 'web';

/** The portal code: the first segment of the URL path. */
export const servicecode = (): string | false =>
  isRegularWeb() && (globalThis.location?.pathname.split('/')[1] || false);
