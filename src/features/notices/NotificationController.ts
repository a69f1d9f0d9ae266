import { App } from '#app/App';
import type { AlertOptions } from '#app/alert';
import type { RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { BaseController } from '#view/BaseController';
import { isOtherItem } from '#widgets/files/isOtherItem';
import type { ConfirmOptions, ToastOptions } from './events';
import { Popup, type PopupOptions } from './Popup';
import { Toasts } from './Toasts';

/** Shows the alerts, confirmation dialogs and toasts requested over the bus. */
export class NotificationController extends BaseController {
  /** An alert, or a confirmation dialog whose owner expects no answer. */
  private notice: Popup | undefined;
  private question: Popup | undefined;
  /** The route on which `question` was asked. */
  private askedOn: RouteRecord | null = null;
  private readonly toasts = new Toasts();

  constructor() {
    super();
    vent.on('alert:event', this.onAlert, this);
    vent.on('confirm:event', this.onConfirm, this);
    vent.on('close:alert:event', this.onCloseAlert, this);
    vent.on('custom:alert:event', this.onNotifyCustomAlert, this);
    vent.on('app:on:route', this.onRoute, this);
    vent.on('session:end', () => this.onRoute(null), this);
    this.stops.push(
      () => this.notice?.destroy(),
      () => this.question?.destroy(),
      () => this.toasts.destroy(),
    );
  }

  private onAlert(options: AlertOptions): void {
    const { title, text, message, confirmText, showConfirmButton = true, callback } = options;
    const ok = {
      label: confirmText || Locale.Notification.OK_BUTTON.toUpperCase(),
      className: 'btn-primary',
      onClick: () => popup.answer(callback),
    };
    // fall back to generic advice when the service fails without a message
    const isEmpty = !title && !text && !message;
    const request = isEmpty ? { ...options, text: Locale.Login.PORTAL_SETTINGS_ERROR.MESSAGE } : options;
    const popup: Popup = this.open(request, {
      title: title || Locale.Notification.APPLICATION_ERROR,
      buttons: showConfirmButton ? [ok] : [],
    });
  }

  private onConfirm(options: ConfirmOptions): void {
    const { title, confirmText, cancelText, showCancelButton = true, closeOnConfirm = true, callback } = options;
    const answer = (isConfirmed: boolean, closes = true) => popup.answer(() => callback?.(isConfirmed), closes);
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
    const frame = {
      title: title ?? Locale.Notification.ARE_YOU_SURE,
      buttons: showCancelButton ? [no, yes] : [yes],
      onEnter: () => answer(true),
      answersAtOnce: options.answersAtOnce,
    };
    const popup: Popup = this.open(options, frame, callback !== undefined);
  }

  /** Replaces what is open, except that a notice leaves an unanswered question open beneath it. */
  private open(request: AlertOptions | ConfirmOptions, options: PopupOptions, isQuestion = false): Popup {
    this.notice?.close();
    if (isQuestion || this.question?.hasAnswer) this.question?.close();
    const { message, text, customClass = '', hideCloseIcon, closecallback, escapecallback } = request;
    const popup: Popup = new Popup({
      ...options,
      title: options.title?.trim(),
      message,
      text,
      className: customClass,
      onCloseClicked: hideCloseIcon ? undefined : () => popup.answer(closecallback),
      onEscape: escapecallback,
    });
    if (isQuestion) {
      this.question = popup;
      this.askedOn = App.Globals.route;
    } else this.notice = popup;
    return popup;
  }

  private onCloseAlert(): void {
    this.notice?.close();
    this.question?.close();
  }

  /**
   * Dismisses a question when the item or list that it was asked on is left, since its answer would act on something that
   * is no longer on the screen. A notice stays until it is read.
   */
  private onRoute(to: RouteRecord | null): void {
    const from = this.askedOn;
    if (!from) return;
    const isOtherList = !from.action && from.folder !== to?.folder;
    if (isOtherList || isOtherItem(from, to)) this.question?.close();
  }

  private onNotifyCustomAlert({ title, message = '', icon, delay = 5000 }: ToastOptions): void {
    const { loggedIn, penName = '', penImage = '' } = App.getPref();
    if (loggedIn) this.toasts.add({ title: title ?? penName, message, icon: icon || penImage }, delay);
  }
}
