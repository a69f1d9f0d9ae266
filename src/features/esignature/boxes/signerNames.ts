import type { PersonRecord } from '#service/user/PersonRecord';

type Signer = Pick<PersonRecord, 'email' | 'firstName' | 'lastName'>;

/** The text that a signer must type. The blank between the names stays when one of them is empty. */
export const getSignatureFullName = ({ firstName, lastName, email }: Signer): string =>
  firstName || lastName ? `${firstName ?? ''} ${lastName ?? ''}` : email;

export function getSignatureInitial({ firstName, lastName, email }: Signer): string {
  const [first = ''] = firstName ?? '';
  const [last = ''] = lastName ?? '';
  return (first + last).toUpperCase() || email;
}
