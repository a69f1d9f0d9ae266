import { isFirefox } from '#app/platform/userAgent';

/**
 * What the field for a PIN says to password managers. Firefox fills it with the account password unless that is a new one;
 * other browsers would then offer to make one up.
 */
export const pinAutocomplete = (): string => (isFirefox() ? 'new-password' : 'off');
