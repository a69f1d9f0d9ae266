import type { PersonRecord } from '#service/user/PersonRecord';

/** Who has no name goes by the part of the address before the "@". */
export const nameOf = ({ firstName, lastName, email }: PersonRecord): string =>
  [firstName, lastName].filter(Boolean).join(' ') || email.replace(/@.*/, '');
