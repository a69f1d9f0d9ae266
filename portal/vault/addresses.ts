import { findPerson } from '../accounts/people.ts';
import type { Call } from '../routes.ts';

/** Resolves an alias to the user's primary address. An unknown address is only normalized. */
export const mainAddress = ({ world }: Pick<Call, 'world'>, address: string): string =>
  findPerson(world, address)?.emailAddress ?? address.trim().toLowerCase();
