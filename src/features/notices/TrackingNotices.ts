import { render } from 'lit-html';
import { App, provide } from '#app/App';
import '#app/platform/Portal';
import '#app/preferences/preferences';
import { vent } from '#base/bus';
import { escapeTags, fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { BaseController } from '#view/BaseController';
import { markup } from '#view/markup';
import type { NoticeRecord, NoticeTarget, TrackingNotice } from './events';

declare module '#app/App' {
  interface Application {
    /** Whether the user wants notices of any tracking event. */
    readonly isNotificationTrackingEnabled: boolean;
  }
}

export interface TrackingNoticesOptions {
  /** The name of the person with an address, if it is among the user's contacts. */
  contactName?(address: string): string | undefined;
}

/** The tracking events that can be told, as the preferences name them. */
const trackingEvents = [
  'MessageSent',
  'MessageReviewed',
  'MessageReceived',
  'MessageReplied',
  'MessageForwarded',
  'MessagePrinted',
  'MessageDeleted',
  'MessageRecalled',
  'MessageArchived',
  'AttachmentDownloaded',
  'MyMessageSent',
  'AttachmentPrinted',
  'AttachmentPreviewed',
  'AttachmentEsignSent',
  'AttachmentEsigned',
  'AttachmentEsignDeclined',
] as const;
type TrackingEvent = (typeof trackingEvents)[number];

const wanted = new Set<TrackingEvent>();

provide({
  get isNotificationTrackingEnabled() {
    return wanted.size > 0;
  },
});

/** Turns what others did with the user's items into notices of the desktop, as far as the user wants them. */
export class TrackingNotices extends BaseController<TrackingNoticesOptions> {
  constructor(options?: TrackingNoticesOptions) {
    super(options);
    vent.on('handle:notification:message:event', this.onHandleNotificationMessage, this);
    vent.on('reset', this.readSwitches, this);
    this.readSwitches();
  }

  private readSwitches(done?: () => void): void {
    const { pushNotificationEvents, inAppNotificationEvents } = App.getPref();
    const names = App.platform === 'mobile' ? pushNotificationEvents : inAppNotificationEvents;
    const text = String(names ?? '').toLowerCase();
    wanted.clear();
    for (const event of trackingEvents) if (text.includes(event.toLowerCase())) wanted.add(event);
    done?.();
    if (names !== undefined) vent.pub('start:message:poling:event');
  }

  private onHandleNotificationMessage({ message }: { message?: string | TrackingNotice }): void {
    if (!App.getPref().loggedIn || !message) return;
    if (typeof message === 'string') this.tell(message);
    else if (message.type?.toLowerCase() === 'notificationmessage') this.tell(summary(message));
    else this.onTracking(message);
  }

  private onTracking(notice: TrackingNotice): void {
    const event = [...wanted].find((name) => name.toLowerCase() === notice.type?.toLowerCase());
    if (!event) return;
    const guid = String(notice.guid ?? '');
    if (event === 'MyMessageSent') vent.pub('view:compose:sent:check', guid);
    const lines = [Locale.Notification[event], subjectOf(event, notice)];
    const sender = this.nameOf(notice.sender ?? '');
    // there the system shows the first line only
    const isSenderFirst = App.clientInfo.isChrome() && App.clientInfo.isMac();
    const text = isSenderFirst ? [sender, ...lines, ''] : [...lines, sender];
    this.tell(text.join('\n'), { type: targetOf(event), guid });
  }

  private nameOf(address: string): string {
    const isHidden = App.portalPermissionsManager.isHideEmailEnabled;
    return this.options.contactName?.(address) ?? (isHidden ? '' : address);
  }

  private tell(message: string, target: Pick<NoticeRecord, 'type' | 'guid'> = {}): void {
    const { penName: title, penImage: icon } = App.getPref();
    vent.pub('notify:event', { title, message, icon, ...target });
  }
}

/** Says how many more notices there would be. */
const summary = ({ guid }: TrackingNotice) =>
  `${Locale.Notification.Notification}\n${fill(Locale.Notification.NotificationMessage, { '{1}': guid })}`;

const isOfFile = (event: TrackingEvent) => event.startsWith('Attachment');

function targetOf(event: TrackingEvent): NoticeTarget {
  if (isOfFile(event)) return 'attachment';
  return event === 'MessageSent' ? 'message' : 'sentbox';
}

/** What it is about: a file's name as it is, a subject decoded and cut. */
function subjectOf(event: TrackingEvent, { subject = '', attachmentName = '' }: TrackingNotice): string {
  if (isOfFile(event) && event !== 'AttachmentEsignDeclined') return subject || attachmentName;
  const text = htmlDecode(subject);
  return text.length > 85 ? `${text.slice(0, 84)}...` : text;
}

/** The text with its entities read as the browser reads them. */
function htmlDecode(text: string): string {
  const reader = document.createElement('p');
  render(markup(escapeTags(text)), reader);
  return reader.textContent ?? '';
}
