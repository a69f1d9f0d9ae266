import { findPerson } from '../accounts/people.ts';
import type { Call } from '../routes.ts';

/** The address that a person is known by here, also when written to at another one. */
export const mainAddress = ({ world }: Pick<Call, 'world'>, address: string): string =>
  findPerson(world, address)?.emailAddress ?? address.trim().toLowerCase();
