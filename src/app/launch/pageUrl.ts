/**
 * This page's URL with another query and hash. Always build it with the origin: a path that starts with two slashes
 * alone names another host.
 */
export const pageUrl = (queryAndHash: string): string => location.origin + location.pathname + queryAndHash;
