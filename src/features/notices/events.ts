import type { TemplateResult } from 'lit-html';
import type { Html } from '#base/html/markup';

declare module '#app/alert' {
  interface AlertOptions {
    /** Plain text in place of `message`, shown with its line breaks. */
    text?: string;
    /** A notice without its button is closed by its icon. */
    showConfirmButton?: boolean;
    /** Runs once the notice has been closed by its icon. */
    closecallback?(): void;
  }
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    loggedIn?: boolean;
    /** Of which tracking events the user wants a push to the phone: a list, or its text. */
    pushNotificationEvents?: string[] | string;
    /** The same for notices of the desktop. */
    inAppNotificationEvents?: string[] | string;
  }
}

/** A question with two answers. */
export interface ConfirmOptions {
  /** "Are you sure?" unless given; an empty title shows none. */
  title?: string;
  /** A question that asks for more than yes or no brings its fields in a template. */
  message?: Html | TemplateResult;
  /** Plain text in place of `message`, shown with its line breaks. */
  text?: string;
  confirmText?: string;
  cancelText?: string;
  showCancelButton?: boolean;
  hideCloseIcon?: boolean;
  customClass?: string;
  /** When false, the question stays open after a yes until "close:alert:event". */
  closeOnConfirm?: boolean;
  /** Runs after an answer, while the fields of the message can still be read. */
  callback?(isConfirmed: boolean): void;
  /** Runs once the question has been closed by its icon. */
  closecallback?(): void;
}

/** A small notice that goes by itself. */
export interface ToastOptions {
  /** The portal's name unless given. */
  title?: string;
  message?: string;
  /** Address of a picture; the portal's unless given. */
  icon?: string;
  /** Milliseconds on the screen. */
  delay?: number;
}

/** A notice of the desktop, and what a click on it opens. */
export interface NoticeRecord {
  title: string | undefined;
  message: string;
  icon?: string | undefined;
  type?: NoticeTarget;
  guid?: string | undefined;
}

export type NoticeTarget = 'attachment' | 'message' | 'sentbox';

/** What somebody did with an item of the user. */
export interface TrackingNotice {
  /** The tracking event, in any capitalisation. "notificationMessage" sums up what came at once. */
  type: string;
  /** Address of the person who did it. */
  sender?: string;
  subject?: string;
  attachmentName?: string;
  /** The item; of a summary, how many notices it stands for. */
  guid?: string | number;
}

declare module '#base/bus' {
  interface AppEvents {
    'confirm:event': [options: ConfirmOptions];
    /** Closes the open notice or question; none of its callbacks runs. */
    'close:alert:event': [];
    'custom:alert:event': [toast: ToastOptions];
    'notify:event': [notice: NoticeRecord];
    /** What the real-time channel or a push tells: somebody's deed, or a plain text. */
    'handle:notification:message:event': [event: { message?: string | TrackingNotice }];
    /** Which notices the user wants may have changed: read it again. */
    reset: [done?: () => void];
    /** It is known again which notices the user wants. */
    'start:message:poling:event': [];
    /** One of the user's messages was sent, maybe elsewhere. */
    'view:compose:sent:check': [guid: string];

    /** Asks once whether the service can be reached. */
    'check:online:status': [callback: (isOnline: boolean) => void];
    /** Starts to watch the connection afresh. After the user's own wish the page reloads once the connection stands. */
    'retry:online:status': [isManual?: boolean];
    /** A request failed for want of a connection: the next sign of life counts as its return. */
    'assign:offline:status': [];
    'show:offline:alert': [];
    'show:timeout:alert': [];
    'reset:timeout:alert': [];
    /** The program wakes up or is connected again: fetch what was missed. */
    'app:resume': [from: string];
    /** Covers the page while something takes its time. */
    'show:main:page:loader': [text?: string, options?: { class?: string }];
    'hide:main:page:loader': [];
  }
}
