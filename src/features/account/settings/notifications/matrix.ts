import { isGuest, isProfessional } from '#app/permissions/userLevel';
import type { UserSettings } from '#app/portal/portalSettings';
import { Locale } from '#locale/Locale';
import type { Channel } from '../forms/switchTable';

export const channels: Channel[] = ['email', 'push', 'inapp'];
export const recipientEvents = ['MessageSent', 'MessageRecalled', 'AttachmentEsignSent'] as const;
export const senderEvents = [
  'MyMessageSent',
  'MessageReceived',
  'MessageReplied',
  'MessageForwarded',
  'MessagePrinted',
  'AttachmentPreviewed',
  'AttachmentPrinted',
  'AttachmentDownloaded',
  'AttachmentEsigned',
] as const;

const events = [...recipientEvents, ...senderEvents];
export type MatrixEvent = (typeof events)[number];

/** The presets of Select All and Unselect All. */
export const FULL_THROTTLE: readonly string[] = [...events, 'AttachmentEsignDeclined'];
export const QUITE: readonly string[] = [];

const emailEvents: MatrixEvent[] = ['MessageSent', 'AttachmentEsignSent', 'AttachmentEsigned'];
const guestEvents: MatrixEvent[] = ['MessageSent', 'AttachmentEsignSent'];

export type Switches = Partial<Record<`${MatrixEvent}:${Channel}`, boolean>>;

export interface Viewer {
  user: UserSettings | undefined;
  isNotificationsEnabled: boolean;
}

/** A "mandatory" switch is always on and a "locked" one always off. A "presetOnly" one follows only Select All. */
type CellState = 'free' | 'mandatory' | 'presetOnly' | 'locked';

export interface Explanation {
  title: string;
  /** Markup of the text table. */
  body: string;
}

export const hasCell = (event: MatrixEvent, channel: Channel): boolean =>
  channel !== 'email' || emailEvents.includes(event);

/** Unlike the explanations, the locks apply only to this exact spelling of the group type. */
export const hasGuestLocks = ({ user }: Viewer): boolean => user?.userGroup?.type === 'Guest';

export function cellState(event: MatrixEvent, channel: Channel, viewer: Viewer): CellState {
  if (event === 'MessageSent' && channel === 'email') return 'mandatory';
  if (!viewer.isNotificationsEnabled || !viewer.user) return 'locked';
  if (!hasGuestLocks(viewer) || guestEvents.includes(event)) return 'free';
  return event === 'AttachmentEsigned' ? 'presetOnly' : 'locked';
}

/** The switches for one list of events per channel. */
export function setPushValues(lists: Record<Channel, readonly string[] | undefined>, viewer: Viewer): Switches {
  const switches: Switches = {};
  for (const channel of channels)
    for (const event of events.filter((event) => hasCell(event, channel))) {
      const state = cellState(event, channel, viewer);
      const isListed = lists[channel]?.includes(event) ?? false;
      switches[`${event}:${channel}`] = state === 'mandatory' || (state !== 'locked' && isListed);
    }
  return switches;
}

/** One channel's list for the service, in row order. "Declined" has no row and goes with "signed". */
export const getPushValues = (switches: Switches, channel: Channel, allowed: readonly string[]): string[] =>
  events
    .filter((event) => switches[`${event}:${channel}`] && allowed.includes(event))
    .flatMap((event) => (event === 'AttachmentEsigned' ? [event, 'AttachmentEsignDeclined'] : [event]))
    .filter((event) => allowed.includes(event));

function texts(event: MatrixEvent, kind: 'PRO' | 'GUEST' | 'DISABLED'): Explanation {
  const entry = Locale.SettingsList.ALERTS_SETTINGS_INFO[event];
  return { title: entry[`${kind}_TITLE`], body: entry[`${kind}_BODY`] };
}

/** Why a switch of this row cannot be turned. */
export const lockExplanation = (event: MatrixEvent, { user }: Viewer): Explanation =>
  texts(event, isGuest(user) && !guestEvents.includes(event) ? 'GUEST' : 'DISABLED');

/** The tooltip of a row. */
export const rowExplanation = (event: MatrixEvent, viewer: Viewer): Explanation =>
  viewer.isNotificationsEnabled
    ? texts(event, isProfessional(viewer.user) ? 'PRO' : 'GUEST')
    : lockExplanation(event, viewer);
