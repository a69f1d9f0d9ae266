import type { PortalPermissions } from '#app/permissions/permissions';
import type { MailAccount } from '#app/routing/route';
import type { Texts } from '#locale/Locale';

/** One service of an external account, such as its mail or its drive. */
export interface ConnectedService {
  name: keyof Texts['Resource']['LIST'];
  connector: MailAccount;
  icon: string;
}

export const services: readonly ConnectedService[] = [
  { name: 'OUTLOOK', connector: 'outlook', icon: 'icon-app-office365' },
  { name: 'ONEDRIVE', connector: 'outlook', icon: 'icon-app-one-drive' },
  { name: 'SHAREPOINT', connector: 'outlook', icon: 'icon-sharepoint' },
  { name: 'GOOGLE', connector: 'google', icon: 'icon-gsuite' },
  { name: 'DRIVE', connector: 'google', icon: 'icon-folder' },
];

/** The status last reported by a connector. */
export interface Connection {
  isConnected: boolean;
  /** Connected through single sign-on, so it cannot be disconnected separately. */
  isBySignOn?: boolean | undefined;
}
export type Connections = Record<MailAccount, Connection>;

type Permissions = Partial<
  Pick<PortalPermissions, 'isO365ConnectivityEnabled' | 'isGoogleConnectivityEnabled' | 'isResourceDisabled'>
>;

const switches = { outlook: 'isO365ConnectivityEnabled', google: 'isGoogleConnectivityEnabled' } as const;

const isPermitted = (connector: MailAccount, permissions: Permissions): boolean =>
  permissions[switches[connector]] === true;

/** The locale key of the button or status label for a connection. */
export function buttonOf(
  connector: MailAccount,
  { isConnected, isBySignOn }: Connection,
  permissions: Permissions,
): keyof Texts['Resource']['BUTTON'] {
  if (permissions.isResourceDisabled) return 'NOT_ENABLED';
  if (isConnected) return isBySignOn ? 'CONNECTED_LOCK' : 'CONNECTED';
  return isPermitted(connector, permissions) ? 'ENABLED' : 'NOT_ENABLED';
}

/** A one-line summary of the connected accounts or, if there are none, of those that can be connected. */
export function statusText(connections: Connections, permissions: Permissions, texts: Texts['Resource']): string {
  const { CONNECT, CONNECTED, OFFLINE_WITH, AND, PLUS, OTHERS, LIST } = texts;
  const connected = services.filter(({ connector }) => connections[connector].isConnected);
  const [first, second] = connected.map(({ name }) => LIST[name]);
  if (connected.length > 2) return `${CONNECTED}${first}${PLUS}${connected.length - 1}${OTHERS}`;
  if (first) return `${CONNECTED}${[first, second].join(AND)}`;
  const accounts = services.filter(({ name }) => name === 'OUTLOOK' || name === 'GOOGLE');
  const permitted = accounts.filter(({ connector }) => isPermitted(connector, permissions));
  return permitted.length > 0 ? `${OFFLINE_WITH}${permitted.map(({ name }) => LIST[name]).join(AND)}` : CONNECT;
}
