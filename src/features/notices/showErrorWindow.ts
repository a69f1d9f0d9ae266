import type { TemplateResult } from 'lit-html';
import { provide } from '#app/App';
import { Locale } from '#locale/Locale';
import { Popup } from './Popup';

export interface ErrorWindow {
  close(): void;
}

/** Each handler gets the window and closes it itself; a button without a handler closes it. */
export interface ErrorWindowOptions {
  titleText?: string;
  /** A line under the title. */
  titleNote?: string;
  /** A string is plain text. */
  content?: string | TemplateResult;
  headerIconClass?: string;
  confirmBtnText?: string;
  /** Class of an icon in the button. */
  confirmBtnClass?: string;
  /** Without it there is one button. */
  cancelBtnText?: string;
  hideCloseIcon?: boolean;
  onOkClicked?(window: ErrorWindow): void;
  onCancelClicked?(window: ErrorWindow): void;
}

declare module '#app/App' {
  interface Application {
    /** Tells of something that keeps the user from going on, and offers a way out. */
    showErrorWindow(options: ErrorWindowOptions): ErrorWindow;
  }
}

export function showErrorWindow(options: ErrorWindowOptions): ErrorWindow {
  const { content, confirmBtnText, confirmBtnClass = '', cancelBtnText = '', onOkClicked, onCancelClicked } = options;
  const end = (handler?: (window: ErrorWindow) => void) => () => (handler ? handler(popup) : popup.close());
  const ok = {
    label: confirmBtnText || Locale.Notification.OK_BUTTON.toUpperCase(),
    className: `btn-primary ${confirmBtnClass}`,
    onClick: end(onOkClicked),
  };
  const cancel = { label: cancelBtnText, className: 'btn-text', onClick: end(onCancelClicked) };
  const popup = new Popup({
    title: options.titleText,
    subtitle: options.titleNote,
    icon: options.headerIconClass,
    ...(typeof content === 'string' ? { text: content } : { message: content }),
    buttons: cancelBtnText ? [cancel, ok] : [ok],
    onCloseClicked: options.hideCloseIcon ? undefined : () => popup.close(),
  });
  return popup;
}

provide({ showErrorWindow });
