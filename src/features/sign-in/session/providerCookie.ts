import { getCookie } from '#app/platform/getCookie';

/** The identity provider's session cookie. On sign-out the provider changes its value instead of removing it. */
export const providerCookie = 'SMSESSION';
export const loggedOff = 'LOGGEDOFF';

/** Whether the identity provider session tracked by this cookie has ended. */
export const hasLeftProvider = (cookie: string): boolean => [undefined, '', loggedOff].includes(getCookie()[cookie]);
