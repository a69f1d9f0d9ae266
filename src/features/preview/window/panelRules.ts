import { ownBoxes, waitingFor } from '#model/signing/signingRules';
import type { OpenDocument } from '../OpenDocument';

export type Panel = 'signed' | 'declined' | 'deadline' | 'viewer' | 'waiting' | 'boxes' | 'name';

/** The panels under the pages, for the signed-in user. */
export function panelsOf(record: OpenDocument): Panel[] {
  const { signed, declined, signlist = [] } = record;
  if (record.isDesignMode) return [];
  if (signed) return declined ? ['signed', 'declined'] : ['signed'];
  if (declined) return ['declined'];
  if (record.deadlinePassed && !record.esignCompleted) return ['deadline'];
  if (record.viewer) return ['viewer'];
  if (!record.esign || record.isBesideCompose || record.unreadable === 'unavailable') return [];
  if (waitingFor(signlist) > 0) return ['waiting'];
  return !record.unreadable && ownBoxes(signlist).length > 0 ? ['boxes'] : ['name'];
}
