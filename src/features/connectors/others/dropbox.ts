import { provide } from '#app/App';
import { Account } from '../account/Account';
import { serve } from '../account/serve';
import { providerUrl } from '../settings';
import { controllerOf } from './controllerOf';

export function startDropbox(): Account {
  const account = new Account({
    prefix: 'dropbox',
    expireCounter: true,
    onRejection: 'refresh',
    authorizeUrl: ({ clientId, redirectUri, state }) =>
      `${providerUrl('DROPBOX_LOGIN_URL')}/1/oauth2/authorize?client_id=${clientId}&response_type=token&redirect_uri=${redirectUri}&state=${state}`,
  });
  const url = `${providerUrl('DROPBOX_API_URL')}/2/files/list_folder`;
  serve(account, { 'dropbox:list:folder': () => account.request({ url, method: 'POST', json: { path: '' } }) });
  provide({ dropboxController: controllerOf(account, {}) });
  return account;
}
