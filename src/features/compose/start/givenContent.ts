import { QueryString } from '#app/launch/QueryString';
import { ModuleNames, type RouteOptions } from '#app/routing/route';
import { decodeText } from '#base/decodeText';
import { getContactName } from '#model/people/contactNames';
import { isOwnAddress } from '#model/people/isOwnAddress';
import { forgetPlace } from '#service/session/place';
import type { Recipient, Recipients } from '../draft/Draft';

/** What the caller of a compose wants it to begin with. `body` is untrusted HTML. */
export interface GivenContent extends Recipients {
  subject: string;
  body: string;
}

/** The launch parameter "compose". Any member may be missing or of another type. */
interface LaunchRecord {
  subject?: unknown;
  body?: unknown;
  recipients?: { to?: unknown; cc?: unknown; bcc?: unknown } | null;
}

/**
 * Collects the launch parameter, the route's parameters and the ticked people. Only the first compose gets the launch
 * parameter, and not if it is an answer that the user has begun.
 */
export function takeGivenContent({ params = {}, ...options }: RouteOptions, isOwnAnswer = false): GivenContent {
  const launch = parseLaunchRecord((!isOwnAnswer && QueryString.get('compose')) || '');
  QueryString.cleanItem('compose');
  // after a reload, the answer would look like the link's own
  if (isOwnAnswer) forgetPlace();
  const launched = (list: unknown): Recipient[] =>
    (Array.isArray(list) ? list : [])
      .map(textOf)
      .filter((address) => address && !isOwnAddress(address))
      .map((address) => ({ address, text: address }));

  const linked = params.to ? [{ address: params.to, text: params.to }] : [];
  const ticked = tickedPeople(options).map((address) => ({ address, text: getContactName(address) || address }));
  return {
    to: [...launched(launch.recipients?.to), ...linked, ...ticked],
    cc: launched(launch.recipients?.cc),
    bcc: launched(launch.recipients?.bcc),
    subject: params.subject || textOf(launch.subject),
    body: params.body || textOf(launch.body),
  };
}

/** The addresses that were ticked in People when the compose was started. */
export const tickedPeople = ({ lastRoute, checkedList }: RouteOptions): string[] =>
  lastRoute === ModuleNames.Contacts ? (checkedList?.list ?? []) : [];

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');

/** The value has been percent-decoded once with the page's address; a host may have encoded it twice. */
function parseLaunchRecord(text: string): LaunchRecord {
  try {
    return JSON.parse(text.startsWith('%') ? decodeText(text) : text) ?? {};
  } catch {
    return {};
  }
}
