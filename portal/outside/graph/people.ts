import type { OutlookUser } from '#model/mail/outlook';
import { Bytes } from '../../routes.ts';
import type { Contact } from '../Mailbox.ts';
import { byId, directoryPaging, found, type GraphRoutes, pageOf } from './wire.ts';

const groups = [{ id: 'everyone', displayName: 'Everyone' }];

const userRecord = ({ id, name, address }: Contact): OutlookUser => ({
  id,
  displayName: name,
  mail: address,
  userPrincipalName: address,
});

const contactRecord = ({ id }: Contact) => ({ id });

export const peopleRoutes: GraphRoutes = {
  'GET /me': ({ owner }) => userRecord({ id: owner.address, ...owner }),
  'GET /me/contacts': ({ contacts }, call) => pageOf(call, 'me/contacts', contacts.map(contactRecord)),
  'GET /users': ({ contacts }, call) => pageOf(call, 'users', contacts.map(userRecord), directoryPaging),
  'GET /users/{id}/photo': ({ contacts }, { params }) => {
    found(byId(contacts, params.id).photo);
    return { '@odata.mediaContentType': 'image/png', id: 'default' };
  },
  'GET /users/{id}/photo/\\$value': ({ contacts }, { params }) =>
    new Bytes(found(byId(contacts, params.id).photo), 'image/png'),
  'GET /groups': (_, call) => pageOf(call, 'groups', groups, directoryPaging),
  'GET /groups/{id}/members': ({ contacts }, call) => {
    const { id } = byId(groups, call.params.id);
    return pageOf(call, `groups/${id}/members`, contacts.map(userRecord), directoryPaging);
  },
};
