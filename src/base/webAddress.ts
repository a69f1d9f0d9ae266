/** The address, if a link of ours may lead there: settings and answers of the service can hold any scheme. */
export const webAddress = (address: string | undefined): string | undefined =>
  address && /^https?:\/\//i.test(address) ? address : undefined;
