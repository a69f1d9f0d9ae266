import { expect, it } from 'vitest';
import { App } from '#app/App';
import { contactNamed, matchesFor, readPasted, suggestionsOf } from './suggestions';

const member = (email: string, firstName: string, more = {}) => ({
  ...{ email, firstName, lastName: 'Ash', state: 'Enabled', status: 'master' },
  ...more,
});
const members = [
  member('joann@x.example', 'Joann'),
  member('joann@x.example', 'Jo', { state: undefined, status: 'device' }),
  member('ole@x.example', 'Ole', { state: 'Disabled' }),
  member('a+b@x.example', 'Ben', { state: undefined, status: 'device' }),
];
const suggestions = suggestionsOf(members, false);

it.each([
  [false, ['Joann Ash (joann@x.example)', 'Ben Ash (a+b@x.example) ☎']],
  [true, ['Joann Ash', 'Jo Ash ☎', 'Ben Ash ☎']],
])('labels the enabled contacts and device entries, addresses hidden: %s', (isHidden, labels) => {
  expect(suggestionsOf(members, isHidden).map(({ label }) => label)).toEqual(labels);
});

it.each([
  ['j', []],
  ['JO', ['Joann Ash']],
  ['a+', ['Ben Ash']],
  ['(j', ['Joann Ash']],
  ['j.*n', []],
])('matches %j as plain text', (typed, names) => {
  expect(matchesFor(typed, suggestions).map(({ text }) => text)).toEqual(names);
});

it('shows at most five matches, first the one with just that name', () => {
  const names = ['Joanna', 'Susanna', 'Johanna', 'Rosanna', 'Hanna', 'Anna'];
  const many = suggestionsOf(
    names.map((name) => member(`${name}@x.example`, name)),
    false,
  );
  expect(matchesFor('anna ash', many).map(({ text }) => text)).toEqual([
    'Anna Ash',
    ...names.slice(0, 4).map((name) => `${name} Ash`),
  ]);
});

it('finds a contact by the whole name, also one with an alias, but not one of two people', () => {
  const emailAliases = [{ emailAddress: 'j@x.example', status: 'Confirmed' }];
  const contacts = [
    member('jo@x.example', 'Jo', { emailAliases }),
    member('j@x.example', 'Jo', { status: 'confirmed' }),
  ];
  App.userContactsController = { contacts } as never;
  const found = (...more: typeof contacts) => contactNamed('jo ash', suggestionsOf([...contacts, ...more], false));
  expect(found()?.address).toBe('jo@x.example');
  expect(found(member('other@x.example', 'Jo'))).toBeUndefined();
});

it.each([
  ['ann@x.example', ['ann@x.example']],
  ['JoAnn@X.example; joann@x.example and more', ['Joann Ash']],
  [`"O'Hara, Pat" <o'hara@x.example>,o'neil@x.example.`, ["o'hara@x.example", "o'neil@x.example"]],
  [`mailto:a@x.example?subject=Hi 'b@x.example'`, ['a@x.example', 'b@x.example']],
  ['no address', []],
])('takes from the paste %j', (pasted, texts) => {
  expect(readPasted(pasted, suggestions).recipients.map(({ text }) => text)).toEqual(texts);
});
