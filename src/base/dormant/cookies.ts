import { decodeText } from '../decodeText';

const day = 86_400_000;

export function setCookie(name: string, value: string, days = 7, path = '/'): void {
  const expires = new Date(Date.now() + days * day).toUTCString();
  // biome-ignore lint/suspicious/noDocumentCookie: the Cookie Store API is newer than the supported browsers
  document.cookie = `${encodeURIComponent(name)}=${encodeURIComponent(value)}; expires=${expires}; path=${path}`;
}

/** The decoded value, or "" if there is no such cookie. */
export function getCookie(name: string): string {
  const prefix = `${encodeURIComponent(name)}=`;
  const cookie = document.cookie.split('; ').find((pair) => pair.startsWith(prefix));
  return cookie ? decodeText(cookie.slice(prefix.length)) : '';
}

export const deleteCookie = (name: string, path = '/'): void => setCookie(name, '', -1, path);
