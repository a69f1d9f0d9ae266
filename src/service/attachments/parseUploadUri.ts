/**
 * Forces HTTPS and removes the port. The service may return a chunk's internal upload URL, which has no TLS and a port
 * that is not reachable from outside.
 */
export const parseUploadUri = (address: string): string =>
  address.replace(/^https?:\/\/([^/?#]*?)(?::\d*)?(?=[/?#]|$)/i, 'https://$1');
