import type { ListItem } from '#list/rows/ListItem';
import { actorName } from '#model/tracking/timelineRows';
import type { TrackingRecord } from '#service/ServiceTracking';

/** A row of the Timeline module. */
export interface EventRow extends ListItem, TrackingRecord {
  date: string;
  name: string;
  subject: string;
}

export function eventRow(record: TrackingRecord): EventRow {
  const { date, trackingType, actorUserEmail, ownerUserEmail, messageGuid, attachmentGuid } = record;
  return {
    ...record,
    // events have no id, and several can share an instant
    guid: [date, trackingType, actorUserEmail, ownerUserEmail, attachmentGuid ?? messageGuid].join(' '),
    name: actorName(record),
    subject: (/attachment/i.test(trackingType) ? record.attachmentName : record.messageSubject) ?? '',
  };
}
