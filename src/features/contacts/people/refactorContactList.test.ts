import { beforeEach, expect, it } from 'vitest';
import { App } from '#app/App';
import { ServiceUser } from '#service/user/ServiceUser';
import { refactorContactList } from './refactorContactList';

const contacts = [
  { emailAddress: 'ann@acme.example', firstName: 'Ann', lastName: 'Ash', userGroupType: 'Professional' },
  { emailAddress: 'ole@acme.example', firstName: 'Ole', userGroupType: 'Professional', state: 'Disabled' },
  { emailAddress: 'new@far.example', firstName: '', lastName: '', userGroupType: 'Guest' },
];

beforeEach(() => {
  App.portalPermissionsManager = {} as never;
  ServiceUser.Data.settings = undefined;
});

it.each([
  ['Professional', 'All', ['Ann Ash', 'new']],
  ['Professional', 'Professional', ['Ann Ash']],
  ['Professional', 'Guest', ['new']],
  ['GUEST', 'All', ['Ann Ash']],
  ['GUEST', 'Guest', []],
])('shows a %s user in the folder %s', (type, group, names) => {
  ServiceUser.Data.settings = { userGroup: { type } } as never;
  expect(refactorContactList(contacts, group).map(({ name }) => name)).toEqual(names);
});

it('keeps a hidden address as the key of its row', () => {
  App.portalPermissionsManager = { isHideEmailEnabled: true } as never;
  const [row] = refactorContactList(contacts);
  expect(row).toMatchObject({ guid: 'ann@acme.example', email: '', originalEmail: 'ann@acme.example' });
});

it('shows the photo of a Microsoft 365 user only if it was found', () => {
  const users = [200, 404].map((status) => ({ mail: `${status}@x.example`, photo: { status, data: 'blob:1' } }));
  expect(refactorContactList(users, 'Outlook')).toMatchObject([
    { guid: '200@x.example', photo: 'blob:1', meta: { iconClass: 'profile-image' } },
    { guid: '404@x.example', photo: false, meta: { iconClass: 'icon-user' } },
  ]);
});

it('leaves out Google people without an address', () => {
  const people = [{ names: [{ displayName: 'Nobody' }] }, { emailAddresses: [{ value: 'a@x.example' }] }];
  expect(refactorContactList(people, 'Google')).toMatchObject([{ guid: 'a@x.example', name: 'a@x.example' }]);
});
