import type { PersonRecord } from '#service/user/PersonRecord';
import { fullName, localPart } from './contactNames';

/** A person's full name, falling back to the part of the address before the "@". */
export const nameOf = (person: PersonRecord): string => fullName(person) || localPart(person.email);
