import type { PersonRecord } from '#service/user/PersonRecord';
import { Data } from '#service/user/userSettings';
import { initialsOf } from '../people/contactNames';

/** The signed-in user as a signer. */
export function ownRecord(): PersonRecord {
  const { emailAddress: email = '', firstName = '', lastName = '' } = Data.settings ?? {};
  return { email, firstName, lastName };
}

/** The name as it is stored, which the service expects with a signature. */
export const storedFullName = ({ firstName, lastName }: PersonRecord): string => `${firstName ?? ''} ${lastName ?? ''}`;

/** Phone keyboards leave blanks at the end of what is typed, in a stored name as well as in a signature. */
const withoutExtraBlanks = (text: string) => text.trim().replace(/\s+/g, ' ');

/** The text that a signer must type. */
export const getSignatureFullName = (signer: PersonRecord): string =>
  withoutExtraBlanks(storedFullName(signer)) || signer.email;

/** Keyboards and word processors write what looks the same with different characters, of which some are invisible. */
const asRead = (name: string) =>
  withoutExtraBlanks(
    name
      .replace(/[\p{Quotation_Mark}`´\u02b9-\u02bd\u2032]/gu, "'")
      .normalize('NFKC')
      .replace(/\p{Dash}/gu, '-')
      .replace(/\p{Default_Ignorable_Code_Point}/gu, ''),
  );

export const isSignatureFullName = (typed: string, signer: PersonRecord): boolean =>
  asRead(typed) === asRead(getSignatureFullName(signer));

/** For `autocapitalize`: phone keyboards may begin every word with a capital letter, unless one is small, as "von" is. */
export const capitalsOf = (name: string): 'words' | 'none' => (/(^| )\p{Ll}/u.test(name) ? 'none' : 'words');

export const getSignatureInitial = (signer: PersonRecord): string => initialsOf(signer) || signer.email;
