import type { OutlookUser } from '#model/mail/outlook';
import { Bytes } from '../../routes.ts';
import type { Contact } from '../Mailbox.ts';
import { byId, found, type GraphRoutes } from './wire.ts';

const groups = [{ id: 'everyone', displayName: 'Everyone' }];

const userRecord = ({ id, name, address }: Contact): OutlookUser => ({
  id,
  displayName: name,
  mail: address,
  userPrincipalName: address,
});

export const peopleRoutes: GraphRoutes = {
  'GET /me': ({ owner }) => userRecord({ id: owner.address, ...owner }),
  'GET /me/contacts': ({ contacts }) => ({ value: contacts.map(({ id }) => ({ id })) }),
  'GET /users': ({ contacts }) => ({ value: contacts.map(userRecord) }),
  'GET /users/{id}/photo': ({ contacts }, { params }) => {
    found(byId(contacts, params.id).photo);
    return { '@odata.mediaContentType': 'image/png', id: 'default' };
  },
  'GET /users/{id}/photo/\\$value': ({ contacts }, { params }) =>
    new Bytes(found(byId(contacts, params.id).photo), 'image/png'),
  'GET /groups': () => ({ value: groups }),
  'GET /groups/{id}/members': ({ contacts }, { params }) => {
    byId(groups, params.id);
    return { value: contacts.map(userRecord) };
  },
};
