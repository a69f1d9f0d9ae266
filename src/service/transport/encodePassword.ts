/** A password as the header "x-vp-password" carries it: Base64 of its UTF-8 bytes, for a header takes no other letters. */
export const encodePassword = (password: string): string =>
  btoa(String.fromCharCode(...new TextEncoder().encode(password)));
