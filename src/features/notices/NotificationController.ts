import { App } from '#app/App';
import type { AlertOptions } from '#app/alert';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { BaseController } from '#view/BaseController';
import type { ConfirmOptions, ToastOptions } from './events';
import { Popup, type PopupOptions } from './Popup';
import { Toasts } from './Toasts';

/** Shows the alerts, confirmation dialogs and toasts requested over the bus. */
export class NotificationController extends BaseController {
  private popup: Popup | undefined;
  private readonly toasts = new Toasts();

  constructor() {
    super();
    vent.on('alert:event', this.onAlert, this);
    vent.on('confirm:event', this.onConfirm, this);
    vent.on('close:alert:event', this.onCloseAlert, this);
    vent.on('custom:alert:event', this.onNotifyCustomAlert, this);
    this.stops.push(
      () => this.popup?.destroy(),
      () => this.toasts.destroy(),
    );
  }

  private onAlert(options: AlertOptions): void {
    const { title, text, message, confirmText, showConfirmButton = true, callback } = options;
    const ok = {
      label: confirmText || Locale.Notification.OK_BUTTON.toUpperCase(),
      className: 'btn-primary',
      onClick: () => this.popup?.answer(callback),
    };
    // fall back to generic advice when the service fails without a message
    const isEmpty = !title && !text && !message;
    this.open(isEmpty ? { ...options, text: Locale.Login.PORTAL_SETTINGS_ERROR.MESSAGE } : options, {
      title: title || Locale.Notification.APPLICATION_ERROR,
      buttons: showConfirmButton ? [ok] : [],
    });
  }

  private onConfirm(options: ConfirmOptions): void {
    const { title, confirmText, cancelText, showCancelButton = true, closeOnConfirm = true, callback } = options;
    const answer = (isConfirmed: boolean, closes = true) => this.popup?.answer(() => callback?.(isConfirmed), closes);
    const no = {
      label: cancelText || Locale.Notification.CANCEL_BUTTON,
      className: 'btn-text',
      onClick: () => answer(false),
    };
    const yes = {
      label: confirmText || Locale.Notification.CONFIRM_BUTTON,
      className: 'btn-primary',
      onClick: () => answer(true, closeOnConfirm),
    };
    this.open(options, {
      title: title ?? Locale.Notification.ARE_YOU_SURE,
      buttons: showCancelButton ? [no, yes] : [yes],
      onEnter: () => answer(true),
      answersAtOnce: options.answersAtOnce,
    });
  }

  /** Only one dialog is open at a time: a new one replaces the previous one. */
  private open(request: AlertOptions | ConfirmOptions, options: PopupOptions): void {
    this.onCloseAlert();
    const { message, text, customClass = '', hideCloseIcon, closecallback, escapecallback } = request;
    const onCloseClicked = hideCloseIcon ? undefined : () => this.popup?.answer(closecallback);
    this.popup = new Popup({
      ...options,
      title: options.title?.trim(),
      message,
      text,
      className: customClass,
      onCloseClicked,
      onEscape: escapecallback,
    });
  }

  private onCloseAlert(): void {
    this.popup?.close();
  }

  private onNotifyCustomAlert({ title, message = '', icon, delay = 5000 }: ToastOptions): void {
    const { loggedIn, penName = '', penImage = '' } = App.getPref();
    if (loggedIn) this.toasts.add({ title: title ?? penName, message, icon: icon || penImage }, delay);
  }
}
