import type { TemplateResult } from 'lit-html';
import type { Html } from '#base/html/markup';
import type { Order } from './unsavedWork';

/** Options of an alert dialog, which has a single button. */
export interface AlertOptions {
  /** Defaults to "Application error"; a blank title shows none. */
  title?: string;
  /** Text from the service or a user must go through `escapeHtml`. */
  message?: Html | TemplateResult;
  confirmText?: string;
  hideCloseIcon?: boolean;
  customClass?: string;
  /** Says that these were not carried out. If the session ends before it is read, the next one says so. */
  orders?: Order[] | undefined;
  /** Called after the alert has closed. */
  callback?(): void;
}

declare module '#base/bus' {
  interface AppEvents {
    'alert:event': [options: AlertOptions];
  }
}
