/** Returns the URL only if it is http(s). URLs from settings and service responses can have any scheme. */
export const webAddress = (address: string | undefined): string | undefined =>
  address && /^https?:\/\//i.test(address) ? address : undefined;

/** Whether the URL's host is one of the domains, or a subdomain of one. */
export function leadsTo(url: string, domains: readonly string[]): boolean {
  try {
    const { hostname } = new URL(url);
    return domains.some((domain) => hostname === domain || hostname.endsWith(`.${domain}`));
  } catch {
    return false;
  }
}
