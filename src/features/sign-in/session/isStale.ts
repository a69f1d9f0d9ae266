import type { ResponseStatus } from '#service/transport/answer';

/** Whether the service no longer recognizes the credential. */
export const isStale = ({ errorCode }: ResponseStatus): boolean => ['803', '810', '800'].includes(`${errorCode}`);
