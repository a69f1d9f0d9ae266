// What the service has received from compose.
import { api, control, guest, professional, sessionToken } from '../support/journey.ts';

interface SendRequest {
  messageGuid: string;
  password: string;
  inviteNewUsers: boolean;
  craCode?: string;
}

/** Every send request to the service, refused ones included. */
export async function sendRequests(): Promise<SendRequest[]> {
  const requests: Array<{ path: string; body: SendRequest }> = await control('GET /requests');
  return requests.filter(({ path }) => path.endsWith('/send') && !path.startsWith('/outside/')).map(({ body }) => body);
}

/** The message of the last send request, as this user reads it. */
export async function lastSent(reader = professional) {
  return api(`GET /messages/${(await sendRequests()).at(-1)?.messageGuid}`, undefined, await sessionToken(reader));
}

/** Each delivery notifies its recipients once. */
export const deliveriesTo = async (address: string): Promise<number> =>
  (await control(`GET /mails?to=${encodeURIComponent(address)}`)).length;

/** Stores a draft to the guest, and returns the route that opens it. */
export async function draftRoute(more: object = {}): Promise<string> {
  const draft = { from: professional, to: [guest], subject: 'Clocks', body: '<p>Hello</p>', isDraft: true, ...more };
  return `m/d/c/${(await control('POST /messages', draft)).messageGuid.replaceAll('-', '')}/`;
}
