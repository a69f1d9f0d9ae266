/** Returns the URL only if it is http(s). URLs from settings and service responses can have any scheme. */
export const webAddress = (address: string | undefined): string | undefined =>
  address && /^https?:\/\//i.test(address) ? address : undefined;
