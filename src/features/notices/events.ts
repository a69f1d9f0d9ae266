import type { AlertOptions } from '#app/alert';

declare module '#app/alert' {
  interface AlertOptions {
    /** Plain text, shown instead of `message` with line breaks preserved. */
    text?: string;
    /** When false, the alert has no OK button and is closed with the close icon. */
    showConfirmButton?: boolean;
    /** Called after the popup is closed with the close icon. */
    closecallback?(): void;
    /** Called after the popup is closed with Escape or the phone's Back gesture, which call nothing else. */
    escapecallback?(): void;
    /** Opens above the open popup instead of waiting for it, and outlasts the session: for what ends the session. */
    interrupts?: boolean;
  }
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** The tracking events enabled for mobile push notifications, as an array or its string form. */
    pushNotificationEvents?: string[] | string;
    /** The tracking events enabled for desktop notifications, as an array or its string form. */
    inAppNotificationEvents?: string[] | string;
  }
}

/**
 * Options of a confirmation dialog. With a `callback` it is a question, which is dismissed without a call when the user
 * leaves the item that it was asked on. The title defaults to "Are you sure?", and an empty string hides it.
 */
export interface ConfirmOptions extends Omit<AlertOptions, 'callback' | 'showConfirmButton'> {
  cancelText?: string;
  showCancelButton?: boolean;
  /** When false, the dialog stays open after confirmation until its owner closes it. */
  closeOnConfirm?: boolean;
  /** Calls back within the click instead of after the usual delay, for example to open a window or a download. */
  answersAtOnce?: boolean;
  /** If the same owner asks the same question again before it is answered, only the latest request gets the answer. */
  owner?: object;
  /** Keeps the question when the user leaves the item that it was asked on. */
  outlivesItem?: boolean;
  /** Called after the user confirms or cancels, while the dialog's inputs are still readable. */
  callback?(isConfirmed: boolean): void;
}

export interface ToastOptions {
  /** Defaults to the portal's name. */
  title?: string;
  message?: string;
  /** Image URL. Defaults to the portal's icon. */
  icon?: string;
  /** Milliseconds until the toast is dismissed. */
  delay?: number;
}

/** A desktop notification. `type` and `guid` identify the item that a click opens. */
export interface NoticeRecord {
  title: string | undefined;
  message: string;
  icon?: string | undefined;
  type?: NoticeTarget;
  guid?: string | undefined;
}

export type NoticeTarget = 'attachment' | 'message' | 'sentbox';

/** A tracking event on one of the user's messages or files. */
export interface TrackingNotice {
  /** The event name, case-insensitive. "notificationMessage" summarises a burst of events. */
  type: string;
  /** Email address of the person who caused the event. */
  sender?: string;
  subject?: string;
  attachmentName?: string;
  /** The item's guid or, in a summary, the number of notifications. */
  guid?: string | number;
}

declare module '#base/bus' {
  interface AppEvents {
    'confirm:event': [options: ConfirmOptions];
    /** Closes the popup that is open, whoever opened it, without a callback. To close one's own, see `openPopup`. */
    'close:alert:event': [];
    /** Shows a toast, which takes neither the focus nor a key. */
    'custom:alert:event': [toast: ToastOptions];
    'notify:event': [notice: NoticeRecord];
    /** A tracking event or plain text, received over the real-time channel or by push. */
    'handle:notification:message:event': [event: { message?: string | TrackingNotice }];
    /** The notification preferences may have changed and must be read again. */
    reset: [done?: () => void];
    /** The notification preferences have been read. Only `LegacyPages` subscribes to it. */
    'start:message:poling:event': [];
    /** One of the user's messages was sent, possibly from another client. */
    'view:compose:sent:check': [guid: string];

    /** Checks once whether the page's server is reachable, and with `isAfterFailure` whether the portal is. */
    'check:online:status': [callback: (isOnline: boolean) => void, isAfterFailure?: boolean];
    /** Checks the connection again. After a manual retry, the page reloads as soon as it is online. */
    'retry:online:status': [isManual?: boolean];
    /** A request got no response, so the next successful one counts as a reconnection. */
    'assign:offline:status': [];
    'show:offline:alert': [];
    'show:timeout:alert': [];
    'reset:timeout:alert': [];
    /** The app has resumed or reconnected; subscribers should fetch what they missed. */
    'app:resume': [from: string];
    /** Shows the full-page loading overlay. */
    'show:main:page:loader': [text?: string, options?: { class?: string }];
    'hide:main:page:loader': [];
  }
}
