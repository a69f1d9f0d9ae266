import { beforeEach, expect, it } from 'vitest';
import { provide } from '#app/App';
import { Data } from '#service/user/userSettings';
import { fakePortal, PETRA } from '../testing/fakePortal';
import { extractEmails, getContactInitials, getContactName, replaceEmailWithName } from './contactNames';

const contacts = [
  { email: 'full@acme.example', firstName: 'ann', lastName: 'Öst' },
  { email: 'last@acme.example', lastName: 'Kern' },
  { email: 'none@acme.example' },
];

beforeEach(() => fakePortal({ contacts }));

it.each([
  ['full@acme.example', 'ann Öst', 'AÖ'],
  ['last@acme.example', 'Kern', 'K'],
  ['none@acme.example', '', ''],
  ['stranger@acme.example', 'stranger', 'ST'],
])('names %s', (address, name, initials) => {
  expect([getContactName(address), getContactInitials(address)]).toEqual([name, initials]);
});

it('names the user, whom the service may leave out of the contacts, also where addresses are hidden', () => {
  fakePortal({ permissions: { isHideEmailEnabled: true } });
  // the user's own name is read as it is stored, with the invisible marks of a copied one
  Object.assign(Data.settings!, { firstName: '\u2068Petra\u2069', lastName: 'Probe' });
  const address = PETRA.toUpperCase();
  expect([getContactName(address), getContactInitials(address)]).toEqual(['\u2068Petra\u2069 Probe', 'PP']);
});

it('works before the cache has started', () => {
  provide({ userContactsController: undefined });
  expect(getContactName('full@acme.example')).toBe('full');
});

it('finds the addresses in a text, and leaves no part of an unknown one where addresses are hidden', () => {
  fakePortal({ contacts, permissions: { isHideEmailEnabled: true } });
  const text = 'From <last@acme.example> to a.b+c@Globex.example.';
  expect(extractEmails(text)).toEqual(['last@acme.example', 'a.b+c@Globex.example']);
  expect(replaceEmailWithName(text)).toBe('From <Kern> to -unknown-.');
  expect(extractEmails('nobody@home')).toEqual([]);
});

it('finds whole addresses, since a part of one may be the address of somebody else', () => {
  const addresses = ["o'full@acme.example", 'jörg-full@acme.example', 'anna\u2011full@müller.example'];
  const text = `To '${addresses.join("', '")}'`;
  expect(extractEmails(text)).toEqual(addresses);
  expect(replaceEmailWithName(text)).toBe("To 'o'full', 'jörg-full', 'anna\u2011full'");
});

it('searches a long text without an address in a moment', () => {
  const start = performance.now();
  expect(extractEmails('a.'.repeat(50_000))).toEqual([]);
  expect(performance.now() - start).toBeLessThan(3000);
});
