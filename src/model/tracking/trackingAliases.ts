interface Figure {
  /** The route's sub-action that narrows a timeline to this figure. */
  alias: string;
  /** The service's name for the event. */
  trackingType: string;
  /** The ids of the totals and bars that lead to it. */
  ids: string[];
}

const messageFigures: Figure[] = [
  { alias: 'rv', trackingType: 'MessageReceived', ids: ['retrieved'] },
  { alias: 'rp', trackingType: 'MessageReplied', ids: ['replied'] },
  { alias: 'fw', trackingType: 'MessageForwarded', ids: ['forward', 'forwarded'] },
  { alias: 'dl', trackingType: 'MessageDeleted', ids: [] },
  { alias: 'pt', trackingType: 'MessagePrinted', ids: [] },
];

const fileFigures: Figure[] = [
  { alias: 'pv', trackingType: 'AttachmentPreviewed', ids: ['previewed'] },
  { alias: 'dl', trackingType: 'AttachmentDownloaded', ids: ['downloaded'] },
  { alias: 'pt', trackingType: 'AttachmentPrinted', ids: ['printed'] },
  { alias: 'si', trackingType: 'AttachmentEsigned', ids: ['signed'] },
];

const figures = { message: messageFigures, file: fileFigures };

/** Documents for signature count as files. */
export type TrackedKind = keyof typeof figures;

/** The timeline's sub-action for a total or a bar: "retrieved" gives "rv". Empty when it has none. */
export function getTrackingIdAlias(id = '', kind: TrackedKind = 'message'): string {
  return figures[kind].find(({ ids }) => ids.includes(id.toLowerCase()))?.alias ?? '';
}

/** The event type that a sub-action narrows the timeline to: "rv" gives "MessageReceived". False means all types. */
export function getTrackingId(alias?: string | null, kind: TrackedKind = 'message'): string | false {
  return figures[kind].find((figure) => figure.alias === alias?.toLowerCase())?.trackingType ?? false;
}

export const trackleafUtils = { getTrackingIdAlias, getTrackingId };
