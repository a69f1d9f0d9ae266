import type { PersonRecord } from '#service/user/PersonRecord';

/** A person's full name, falling back to the part of the address before the "@". */
export const nameOf = ({ firstName, lastName, email }: PersonRecord): string =>
  [firstName, lastName].filter(Boolean).join(' ') || email.replace(/@.*/, '');
