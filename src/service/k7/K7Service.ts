/*
 * Turns a table of payload builders into a client with one method for each command. A method
 * builds its payload and returns a handle at once, holding an abort controller and a promise of
 * the raw response text, or of undefined on failure; parsing is left to `K7RequestHandler`. Most
 * commands go to the selected portal with the session token, two to the directory without it. A
 * portal has to be selected through `updateAPIUrl` before portal commands can succeed.
 */
import { Globals } from '#app/Globals';
import { setting } from '#app/settings';
import { fetchPrivate } from '#base/fetchPrivate';
import { currentSessionToken } from '../session/storedSession';
import { noResponse } from '../transport/answer';
import { MessagingAPI } from '../transport/MessagingAPI';
import type { LegacyHandle } from './K7RequestHandler';
import { commandUrl, selectPortal } from './selectPortal';

declare module '#app/settings' {
  interface Settings {
    /** URL of the legacy portal directory, which handles `singleSignOn` and `getPenInfo`. */
    LEGACY_DIRECTORY_URL?: string;
  }
}

/** Builds the `data` payload of each command. */
const commands = {
  login: (emailAddress: string, password: string, requestAuthKey: boolean) => ({
    emailAddress,
    password,
    requestAuthKey,
  }),
  // Reads the token when the command is called, so a later sign-in is picked up.
  authenticate: () => ({ authKey: MessagingAPI.authToken }),
  getUnreadCount: () => ({}),
  getMessageList: (
    pageNum: number,
    responseType: string,
    pageSize: number,
    group: string,
    searchCriteria: string,
    sortType: string,
    direction: string,
  ) => ({
    pageNum,
    responseType,
    pageSize,
    filter: { group, searchCriteria },
    sort: { type: sortType, direction },
  }),
  getMessageDetails: (guid: string, messagePassword: string, responseType: string) => ({
    guid,
    messagePassword,
    responseType,
  }),
  preCreateMessage: (action: string, parentMsgGuid: string, msgPass: string) => ({ action, parentMsgGuid, msgPass }),
  saveMessage: (
    msgGuid: string,
    recipients: unknown,
    subject: string,
    body: string,
    format: string,
    msgOptions: unknown,
    validateDraft: boolean,
  ) => ({ msgGuid, recipients, subject, body, format, msgOptions, validateDraft }),
  addAttachments: (msgGuid: string, attachments: unknown) => ({ msgGuid, attachments }),
  sendMessage: (msgGuid: string, messagePassword: string, createNewMembers: boolean, craCode?: string) => ({
    msgGuid,
    messagePassword,
    createNewMembers,
    craCode,
  }),
  getMessageTracking: (guid: string, messagePassword: string, type: string, responseType: string) => ({
    guid,
    messagePassword,
    type,
    responseType,
  }),
  deleteMessage: (guids: string[] = [], purgeMsg = false) => ({ guids, purgeMsg }),
  archiveMessage: (guids: string[]) => ({ guids }),
  recallMessage: (guid: string, message: string) => ({ guid, message }),
  getMemberInfo: (emailAddress: string) => ({ emailAddress }),
  getMemberList: (pageNum: number, pageSize: number, criteria: string) => ({ pageNum, pageSize, criteria }),
  getUserTracking: (sessionValue: string, afterDate?: string) => ({ sessionValue, afterDate }),
  singleSignOn: (userId: string, password: string) => ({ userId, password }),
  getPenInfo: (_penGuid: string) => ({}),
  // Without a token `authKey` is undefined, and JSON.stringify then leaves the key out instead of
  // sending an empty one.
  createUserPushSession: (deviceType: string, deviceId: string, pushToken: string) => ({
    deviceType,
    deviceId,
    pushToken,
    authKey: MessagingAPI.authToken || undefined,
  }),
  removeUserPushSession: (deviceId: string) => ({ deviceId }),
  getUserPushEvents: () => ({}),
  updateUserPushEvents: (pushEvents: unknown) => ({ pushEvents }),
};

/**
 * Derived from the table, so a new entry there is enough to get a typed method on `K7Service`.
 */
type Commands = typeof commands;
type Name = keyof Commands;

/**
 * These can ask the server not to extend the session. Other commands never carry that header, so a
 * new command that polls belongs here.
 */
const background: Name[] = ['getUnreadCount', 'getMessageList', 'getMessageTracking', 'getUserTracking'];
/**
 * Sent to `LEGACY_DIRECTORY_URL` and without a session token.
 */
const toDirectory: Name[] = ['singleSignOn', 'getPenInfo'];

/**
 * Wraps each builder so that its arguments become the payload and its key the command.
 * `Object.fromEntries` loses the link between a name and its parameters, and the cast restores it.
 */
const builders = Object.fromEntries(
  Object.entries(commands).map(([name, data]) => [
    name,
    (...args: unknown[]) => send(name as Name, (data as (...args: unknown[]) => object)(...args)),
  ]),
) as { [K in Name]: (...args: Parameters<Commands[K]>) => LegacyHandle };

/** Client for the legacy command API, still used to delete, archive and count messages. */
export const K7Service = {
  ...builders,
  clientName: 'Velpost.Mobile',
  clientVersion: '2.0.1',

  // A getter, because selecting a portal changes `commandUrl`; a plain property would keep the
  // value from when the module was loaded.
  get apiUrl(): string | undefined {
    return commandUrl;
  },

  /** The session token. Another tab of the same user may have replaced the one that this tab signed in with. */
  get token(): string {
    return currentSessionToken() ?? '';
  },

  updateAPIUrl: selectPortal,

  // Drops the tokens on this side without sending a command, then calls back synchronously.
  logout(callback?: () => void): void {
    MessagingAPI.clearTokens();
    callback?.();
  },
};

/**
 * `replyTo` runs up to its fetch before this returns, so the token and timestamp are those of the
 * moment of the call.
 */
function send(name: Name, data: object): LegacyHandle {
  const request = new AbortController();
  return { request, reply: replyTo(name, data, request.signal) };
}

async function replyTo(name: Name, data: object, signal: AbortSignal): Promise<string | undefined> {
  if (Globals.MockMode) return noResponse();
  // One method differs in name from its command. The URL, header and envelope use the command,
  // whereas the lists above are checked against the method's name.
  const command = name === 'getMemberInfo' ? 'getMember' : name;
  const address = addressOf(name);
  // No selected portal counts as a failed request: the undefined reply later becomes errCode -500.
  if (!address) return undefined;
  const headers = new Headers({
    'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8',
    'X-PelvorCmd': command,
  });
  if (background.includes(name) && MessagingAPI.skipCheckResetSessionExpiry())
    headers.set('x-vp-reset-session-expiry', 'false');
  // The body is awaited inside the block as well, so a connection lost halfway through also
  // resolves to undefined instead of rejecting.
  try {
    // For the directory the token is undefined and drops out of the envelope; for a portal it is
    // at least an empty string and stays in.
    const body = envelope(command, data, toDirectory.includes(name) ? undefined : K7Service.token);
    const response = await fetchPrivate(`${address}?${command}`, {
      method: 'POST',
      headers,
      body,
      credentials: 'omit',
      signal,
    });
    // an error page is a failed request, and not a lost connection
    return response.ok ? await response.text() : `Status ${response.status}`;
  } catch {
    return undefined;
  }
}

function addressOf(name: Name): string | undefined {
  if (!toDirectory.includes(name)) return commandUrl;
  // May be undefined if not configured, in which case `replyTo` gives up without sending.
  const directory = setting('LEGACY_DIRECTORY_URL');
  return directory && name === 'getPenInfo' ? `${directory}?${Date.now()}` : directory;
}

/** Builds the request body, which is JSON except that the timestamp must be an unquoted `new Date(...)`. */
function envelope(command: string, data: object, token?: string): string {
  const { clientName, clientVersion } = K7Service;
  // Cuts off the opening brace so that these members continue the header begun below; the closing
  // brace that remains ends it. `{"clientName":"Velpost.Mobile",...}` becomes
  // `"clientName":"Velpost.Mobile",...}`.
  const client = JSON.stringify({ clientName, clientVersion, token }).slice(1);
  return `{"header":{"command":"${command}","timestamp":new Date(${Date.now()}),${client},"data":${JSON.stringify(data)}}`;
}
