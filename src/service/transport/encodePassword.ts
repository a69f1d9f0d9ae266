/**
 * Encodes a password for the "x-vp-password" header as Base64 of its UTF-8 bytes, since headers cannot carry Unicode.
 */
export const encodePassword = (password: string): string =>
  btoa(String.fromCharCode(...new TextEncoder().encode(password)));
