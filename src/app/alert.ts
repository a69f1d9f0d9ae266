import type { Html } from '#base/html/markup';

/** A notice that the user closes with one button. */
export interface AlertOptions {
  /** "Application error" unless given; a blank shows none. */
  title?: string;
  /** Texts of the service or of a user go in by `escapeHtml`. */
  message?: Html;
  confirmText?: string;
  hideCloseIcon?: boolean;
  customClass?: string;
  /** Runs once the notice has closed. */
  callback?(): void;
}

declare module '#base/bus' {
  interface AppEvents {
    'alert:event': [options: AlertOptions];
  }
}
