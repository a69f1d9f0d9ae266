/**
 * The address to post a chunk to. The service may name it as its own servers see it: without TLS, and with a port that
 * is closed outside.
 */
export const parseUploadUri = (address: string): string =>
  address.replace(/^https?:\/\/([^/?#]*?)(?::\d*)?(?=[/?#]|$)/i, 'https://$1');
