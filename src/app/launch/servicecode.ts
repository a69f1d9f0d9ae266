import { App } from '../App';
import { Portal } from '../platform/Portal';

/** A plain page in a browser. Only there does the address name a portal. */
export const isRegularWeb = (): boolean => Portal.mode === 'regular' && App.platform === 'web';

/** The code of the portal that the address names with the first part of its path. */
export const servicecode = (): string | false =>
  isRegularWeb() && (globalThis.location?.pathname.split('/')[1] || false);
