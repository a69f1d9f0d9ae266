import { provide } from '#app/App';
import type { ConnectorCallback } from '#model/mail/ConnectorAnswer';
import { Account } from '../account/Account';
import { send } from '../account/send';
import { oauthClient, providerUrl } from '../settings';
import { checkByReading } from './accountCheck';
import { controllerOf } from './controllerOf';

export function startDocuSign(): Account {
  const oauth = `${providerUrl('DOCUSIGN_URL')}/oauth`;
  const profileUrl = `${oauth}/userinfo`;
  const account: Account = new Account({
    prefix: 'docusign',
    expireCounter: false,
    onRejection: 'disconnect',
    authorizeUrl: ({ clientId, redirectUri, state }) =>
      `${oauth}/auth?scope=signature&redirect_uri=${redirectUri}&response_type=token&state=${state}&client_id=${clientId}`,
    exchange({ code = '' }) {
      const { clientId = '', clientSecret = '' } = oauthClient('docusign');
      const headers = { Authorization: `Basic ${btoa(`${clientId}:${clientSecret}`)}` };
      return send({ url: `${oauth}/token`, method: 'POST', headers, form: { grant_type: 'authorization_code', code } });
    },
    check: () => checkByReading(account, profileUrl),
  });
  const getProfile = (callback?: ConnectorCallback) => account.request({ url: profileUrl }).then(callback);
  provide({ docuSignController: controllerOf(account, { getProfile }) });
  return account;
}
