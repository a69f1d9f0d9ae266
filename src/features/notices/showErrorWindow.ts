import type { TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { Popup } from './Popup';

export interface ErrorWindow {
  readonly isOpen: boolean;
  close(): void;
}

/** A click handler receives the dialog and must close it. A button without a handler closes the dialog. */
export interface ErrorWindowOptions {
  titleText?: string;
  /** Subtitle. */
  titleNote?: string;
  /** A string is rendered as plain text. */
  content?: string | TemplateResult;
  headerIconClass?: string;
  confirmBtnText?: string;
  /** Icon class for the confirm button. */
  confirmBtnClass?: string;
  /** If omitted, there is no cancel button. */
  cancelBtnText?: string;
  hideCloseIcon?: boolean;
  onOkClicked?(window: ErrorWindow): void;
  onCancelClicked?(window: ErrorWindow): void;
  /** Called after the Escape key has closed the dialog, which calls nothing else. */
  onEscape?(): void;
}

declare module '#app/App' {
  interface Application {
    /** Shows a modal dialog for a blocking error, with a button to recover from it. */
    showErrorWindow(options: ErrorWindowOptions): ErrorWindow;
  }
}

export function showErrorWindow(options: ErrorWindowOptions): ErrorWindow {
  const { content, confirmBtnText, confirmBtnClass = '', cancelBtnText = '', onOkClicked, onCancelClicked } = options;
  const clickHandler = (handler?: (window: ErrorWindow) => void) => () => (handler ? handler(popup) : popup.close());
  const ok = {
    label: confirmBtnText || Locale.Notification.OK_BUTTON.toUpperCase(),
    className: `btn-primary ${confirmBtnClass}`,
    onClick: clickHandler(onOkClicked),
  };
  const cancel = { label: cancelBtnText, className: 'btn-text', onClick: clickHandler(onCancelClicked) };
  const popup = new Popup({
    title: options.titleText,
    subtitle: options.titleNote,
    icon: options.headerIconClass,
    ...(typeof content === 'string' ? { text: content } : { message: content }),
    buttons: cancelBtnText ? [cancel, ok] : [ok],
    onEscape: options.onEscape,
    onCloseClicked: options.hideCloseIcon ? undefined : () => popup.close(),
  });
  popup.show();
  return popup;
}
