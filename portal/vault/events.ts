import type { Call } from '../routes.ts';
import type { Message, StoredFile, TrackingEvent, Vault } from './Vault.ts';

/** Who performed an action, when, and from which client. */
export type Visit = Pick<TrackingEvent, 'actor' | 'date' | 'clientName' | 'clientVersion' | 'ipAddress'>;

export const visitOf = ({ user, headers }: Call, actor = user.emailAddress): Visit => ({
  actor,
  date: new Date().toISOString(),
  clientName: `${headers['x-vp-client-name'] ?? 'Browser'}`,
  clientVersion: `${headers['x-vp-client-version'] ?? ''}`,
  ipAddress: '127.0.0.1',
});

export interface Subject {
  message?: Message;
  file?: StoredFile;
  /** Address of the user whose copy the event concerns. Defaults to the actor. */
  owner?: string;
  related?: Message;
}

/** Records a tracking event. All tracking data and its counts are derived from these events. */
export function note(vault: Vault, visit: Visit, type: string, { message, file, owner, related }: Subject): void {
  // Fields added after a leading spread would make this many times slower, which a large campaign shows.
  const event = {
    type,
    owner: owner ?? visit.actor,
    messageGuid: message?.guid,
    fileGuid: file?.guid,
    relatedGuid: related?.guid,
    ...visit,
  };
  vault.events.push(event);
  vault.unannounced.events.push(event);
}

/** Has the subscribers of a file told about a change that is no tracking event. */
export function noteChange(vault: Vault, { guid }: StoredFile): void {
  vault.unannounced.guids.push(guid);
}

/** The number of distinct users with an event of one of these types. */
export const countActors = (events: TrackingEvent[], ...types: string[]): number =>
  new Set(events.filter(({ type }) => types.includes(type)).map(({ actor }) => actor)).size;
