import { provide } from '#app/App';
import type { ConnectorCallback } from '#model/mail/ConnectorAnswer';
import { Account } from '../account/Account';
import { send } from '../account/send';
import { oauthClient, providerUrl } from '../settings';
import { controllerOf } from './controllerOf';

export function startBox(): Account {
  const api = providerUrl('BOX_API_URL');
  const account = new Account({
    prefix: 'box',
    expireCounter: true,
    onRejection: 'refresh',
    authorizeUrl: ({ clientId, redirectUri, state }) =>
      `${providerUrl('BOX_LOGIN_URL')}/api/oauth2/authorize?client_id=${clientId}&response_type=code&redirect_uri=${redirectUri}&state=${state}`,
    exchange({ code = '' }) {
      const { clientId = '', clientSecret = '' } = oauthClient('box');
      const form = { grant_type: 'authorization_code', code, client_id: clientId, client_secret: clientSecret };
      return send({ url: `${api}/oauth2/token`, method: 'POST', form });
    },
  });
  const getRootFolder = (callback?: ConnectorCallback) =>
    account.request({ url: `${api}/2.0/folders/0` }).then(callback);
  provide({ boxController: controllerOf(account, { getRootFolder }) });
  return account;
}
