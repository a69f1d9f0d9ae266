import dayjs from 'dayjs';
import { html, type TemplateResult } from 'lit-html';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { ModalWindow, type ModalWindowOptions, type WindowButton } from '#view/windows/ModalWindow';
import type { DatetimePickerOptions } from '../events';

interface WindowOptions extends ModalWindowOptions, DatetimePickerOptions {
  /** The confirm button passes the date as ISO text, the cancel button an empty text. */
  callback(isConfirmed: boolean, date: string): void;
  /** Called when the window is closed by neither button. */
  closecallback?: (() => void) | undefined;
}

/** Asks for a local date and time, in whole minutes. Whether a past date is acceptable is up to the caller. */
export class ComposeDatetimePickerWindow extends ModalWindow<WindowOptions, [date: string]> {
  private readonly initialValue = inputValueOf(this.options.defaultDate);
  /** Empty while the input is incomplete. */
  private value = this.initialValue;

  constructor(options: WindowOptions) {
    const confirmText = options.confirmText || Locale.Trackleaf.SET_EXPIRY;
    super({ ...options, confirmText, title: confirmText, className: 'ComposeDatetimePickerWindow date-picker' });
    this.on('close', (date?: string) => {
      if (date === undefined) options.closecallback?.();
      else options.callback(date !== '', date);
    });
    // the answer would change something that is no longer on the screen
    vent.on('app:on:route', () => this.destroy(), this);
  }

  protected body(): TemplateResult {
    return html`
      <div class="field">
        <label for="composeDatetimepicker">${Locale.Compose.DATE_AND_TIME}</label>
        <input
          id="composeDatetimepicker"
          type="datetime-local"
          max="9999-12-31T23:59"
          value=${this.initialValue}
          @input=${this.onInput}
          @keydown=${this.onKeyDown}
        >
      </div>`;
  }

  protected override buttons(): WindowButton[] {
    const { confirmText = '', cancelText } = this.options;
    return [
      { label: cancelText || Locale.Trackleaf.REMOVE_EXPIRY, onClick: () => this.close('') },
      { label: confirmText, primary: true, disabled: !this.value, onClick: () => this.confirm() },
    ];
  }

  private onInput({ target }: Event): void {
    this.value = (target as HTMLInputElement).value;
    this.update();
  }

  private onKeyDown(event: KeyboardEvent): void {
    if (event.key !== 'Enter') return;
    // Otherwise the key would also press the button that gets the focus back.
    event.preventDefault();
    this.confirm();
  }

  private confirm(): void {
    // The browser takes a year that is typed with two digits for one of the first century.
    if (this.value) this.close(new Date(this.value.replace(/^00/, '20')).toISOString());
  }
}

/** A missing or invalid date gives the current time. */
function inputValueOf(date: DatetimePickerOptions['defaultDate']): string {
  const given = dayjs(new Date(date ?? Number.NaN));
  return (given.isValid() ? given : dayjs()).format('YYYY-MM-DDTHH:mm');
}
