/*
 * Receives tracking events and plain texts from the bus and publishes them again as 'notify:event'
 * with a title, an icon and up to three lines of text. `readPreferences` fills the shared set
 * `wanted`, once on construction and again on each 'reset'; `onTracking` drops an event that is
 * not in it. Plain strings and summaries skip that filter, but nothing passes while nobody is
 * signed in.
 */
import { render } from 'lit-html';
import { App, provide } from '#app/App';
import { vent } from '#base/bus';
import { escapeTags, fill } from '#base/html/markup';
import { forwardName } from '#base/readingDirection';
import { Locale } from '#locale/Locale';
import { BaseController } from '#view/BaseController';
import { markup } from '#view/markup';
import type { NoticeRecord, NoticeTarget, TrackingNotice } from './events';

declare module '#app/App' {
  interface Application {
    /** Whether the user has enabled notifications for at least one tracking event. */
    readonly isNotificationTrackingEnabled: boolean;
  }
}

export interface TrackingNoticesOptions {
  /** The name of the user or of a contact. */
  contactName?(address: string): string | undefined;
}

/** The tracking events that can raise a notification, named as in the preferences. */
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

/**
 * Belongs to the module, not to an instance, so the getter handed to `provide` reports its current
 * content after each reading.
 */
const wanted = new Set<TrackingEvent>();

/** Turns tracking events into desktop notifications, for the event types that the user has enabled. */
export class TrackingNotices extends BaseController<TrackingNoticesOptions> {
  constructor(options?: TrackingNoticesOptions) {
    super(options);
    provide({
      get isNotificationTrackingEnabled() {
        return wanted.size > 0;
      },
    });
    vent.on('handle:notification:message:event', this.onHandleNotificationMessage, this);
    vent.on('reset', this.readPreferences, this);
    this.readPreferences();
  }

  private readPreferences(done?: () => void): void {
    const { pushNotificationEvents, inAppNotificationEvents } = App.getPref();
    const names = App.platform === 'mobile' ? pushNotificationEvents : inAppNotificationEvents;
    // Brings both forms of the preference to one: ['MessageSent', 'MessageReplied'] becomes
    // 'messagesent,messagereplied', and a missing value becomes an empty text.
    const text = String(names ?? '').toLowerCase();
    wanted.clear();
    for (const event of trackingEvents) if (text.includes(event.toLowerCase())) wanted.add(event);
    // Runs after `wanted` has been rebuilt, and even if the preference is still undefined.
    done?.();
    // Undefined means not loaded yet. An empty array is a loaded choice of no events, so it is
    // announced too.
    if (names !== undefined) vent.pub('start:message:poling:event');
  }

  private onHandleNotificationMessage({ message }: { message?: string | TrackingNotice }): void {
    if (!App.getPref().loggedIn || !message) return;
    if (typeof message === 'string') this.notify(message);
    else if (message.type?.toLowerCase() === 'notificationmessage') this.notify(summary(message));
    else this.onTracking(message);
  }

  private onTracking(notice: TrackingNotice): void {
    // Yields the spelling used in `trackingEvents`, which the locale lookup and the comparisons
    // below depend on. A notice without a type matches nothing.
    const event = [...wanted].find((name) => name.toLowerCase() === notice.type?.toLowerCase());
    if (!event) return;
    const guid = String(notice.guid ?? '');
    if (event === 'MyMessageSent') vent.pub('view:compose:sent:check', guid);
    const lines = [Locale.Notification[event], subjectOf(event, notice)];
    const sender = this.nameOf(notice.sender ?? '');
    // Chrome on macOS shows only the first line
    const isSenderFirst = App.clientInfo.isChrome() && App.clientInfo.isMac();
    // For a reply to "Offer" the usual text is "> REPLIED", "Offer", sender. With the sender
    // first, the empty last item leaves a line break at the end.
    const text = isSenderFirst ? [sender, ...lines, ''] : [...lines, sender];
    this.notify(text.join('\n'), { type: targetOf(event), guid });
  }

  private nameOf(address: string): string {
    const isHidden = App.portalPermissionsManager.isHideEmailEnabled;
    // A known contact is named even where addresses are hidden; only the fallback to the bare
    // address is suppressed.
    return this.options.contactName?.(address) || (isHidden ? '' : address);
  }

  /**
   * Without a `target`, as for plain texts and summaries, the notice carries no `type` or `guid`.
   */
  private notify(message: string, target: Pick<NoticeRecord, 'type' | 'guid'> = {}): void {
    const { penName: title, penImage: icon } = App.getPref();
    vent.pub('notify:event', { title, message, icon, ...target });
  }
}

/** The text of a summary notification, whose `guid` holds the number of further notifications. */
const summary = ({ guid }: TrackingNotice) =>
  `${Locale.Notification.Notification}\n${fill(Locale.Notification.NotificationMessage, { '{1}': guid })}`;

const isFileEvent = (event: TrackingEvent) => event.startsWith('Attachment');

function targetOf(event: TrackingEvent): NoticeTarget {
  if (isFileEvent(event)) return 'attachment';
  return event === 'MessageSent' ? 'message' : 'sentbox';
}

/** Message subjects are decoded and truncated. */
function subjectOf(event: TrackingEvent, { subject = '', attachmentName = '' }: TrackingNotice): string {
  // A declined signature opens as an attachment, but its text is treated like a message subject.
  // For the other file events the attachment name counts only if the subject is empty.
  if (isFileEvent(event) && event !== 'AttachmentEsignDeclined') return forwardName(subject || attachmentName);
  const text = htmlDecode(subject);
  // 85 characters pass unchanged; 86 become the first 84 and three dots.
  return text.length > 85 ? `${text.slice(0, 84)}...` : text;
}

/** Decodes HTML entities. */
function htmlDecode(text: string): string {
  const reader = document.createElement('p');
  // Rendering into an element that is never attached lets the browser resolve the entities, so "Q
  // &amp; A" reads back as "Q & A" and "&lt;b&gt;" as the text "<b>".
  render(markup(escapeTags(text)), reader);
  return reader.textContent ?? '';
}
