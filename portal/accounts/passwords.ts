/*
 * Holds the two password checks: one for choosing a password, against the portal's rules, and one
 * for entering it, with a count of failures per person. Both return nothing on success and throw a
 * Refusal otherwise.
 */
import { type Call, Refusal } from '../routes.ts';
import { publicSettings } from '../settings.ts';
import type { Person } from './people.ts';

/** Throws if a new password violates the portal's password rules. */
export function checkNewPassword(call: Call, password: unknown): asserts password is string {
  if (typeof password !== 'string' || !password) throw new Refusal('928', 'The password is missing.');
  const rules = publicSettings(call).passwordManagement;
  if (!rules?.enabled) return;
  const count = (form: RegExp) => password.match(form)?.length ?? 0;
  const isGood =
    password.length >= (rules.minimumPasswordLength ?? 0) &&
    password.length <= (rules.maximumPasswordLength || Number.POSITIVE_INFINITY) &&
    count(/[^A-Za-z0-9]/g) >= (rules.minimumSymbols ?? 0) &&
    count(/[0-9]/g) >= (rules.minimumNumericCharacters ?? 0) &&
    count(/[A-Z]/g) >= (rules.minimumCapitalCharacters ?? 0);
  if (!isGood) throw new Refusal('925', 'This password does not follow the rules of the portal.');
}

const minute = 60_000;

/** Throws on a wrong password. Five consecutive failures lock the account for a minute. */
export function checkPassword({ world: { mistakes } }: Call, person: Person, password: unknown): void {
  const { count, since } = mistakes.get(person.guid) ?? { count: 0, since: 0 };
  const isRecent = since > Date.now() - minute;
  // Comes before the comparison, so even the right password is refused during the lock. A refused
  // attempt does not renew the time, and the lock ends a minute after the fifth failure.
  if (isRecent && count >= 5) throw new Refusal('55', 'Too many wrong passwords. Please wait a minute.');
  if (person.password && person.password === password) return void mistakes.delete(person.guid);
  // The minute runs from the latest failure, not the first. Failures at 0, 50 and 100 seconds
  // count as 3, but after a longer pause the count restarts at 1.
  mistakes.set(person.guid, { count: isRecent ? count + 1 : 1, since: Date.now() });
  throw new Refusal('803', 'The password is wrong.');
}
