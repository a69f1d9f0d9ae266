/** `fetch` for whatever belongs to a user. The browser's cache would keep it readable on the disk after the sign-out. */
export const fetchPrivate: typeof fetch = (address, options) => fetch(address, { ...options, cache: 'no-store' });
