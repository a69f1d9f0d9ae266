import { provide } from '#app/App';
import { Account } from '../account/Account';
import { oauthClient, providerUrl } from '../settings';
import { controllerOf } from './controllerOf';

/** The part of the accounting service's connect script that we call. The application does not load the script. */
interface ConnectScript {
  setup(options: { grantUrl: string; datasources: Record<string, boolean> }): void;
  controller: { onConnectToIntuitClicked(): void };
}

const connectScript = () => (globalThis as { intuit?: { ipp?: { anywhere?: ConnectScript } } }).intuit?.ipp?.anywhere;

/** The client id is the OAuth 1.0a consumer key. */
const getGrantUrl = () =>
  `${providerUrl('QUICKBOOKS_URL')}/Connect/Begin?oauth_token=${oauthClient('quickbooks').clientId ?? ''}`;

export function startQuickBooks(): Account {
  connectScript()?.setup({ grantUrl: getGrantUrl(), datasources: { quickbooks: true, payments: false } });
  const account = new Account({
    prefix: 'quickbooks',
    expireCounter: true,
    onRejection: 'refresh',
    authorizeUrl: getGrantUrl,
    authorize: () => connectScript()?.controller.onConnectToIntuitClicked(),
  });
  provide({ quickBooksController: controllerOf(account, { getGrantUrl }) });
  return account;
}
