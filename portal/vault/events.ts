import type { Call } from '../routes.ts';
import type { Message, StoredFile, TrackingEvent, Vault } from './Vault.ts';

/** Somebody at work: who, when, and with which program. */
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
  /** Whose copy it concerns, when not the actor's own. */
  owner?: string;
  related?: Message;
}

/** Writes down what somebody did; everything that trackings and counts tell comes from here. */
export function note(vault: Vault, visit: Visit, type: string, { message, file, owner, related }: Subject): void {
  vault.events.push({
    ...visit,
    type,
    owner: owner ?? visit.actor,
    messageGuid: message?.guid,
    fileGuid: file?.guid,
    relatedGuid: related?.guid,
  });
}

/** How many different people did this. */
export const countActors = (events: TrackingEvent[], ...types: string[]): number =>
  new Set(events.filter(({ type }) => types.includes(type)).map(({ actor }) => actor)).size;
