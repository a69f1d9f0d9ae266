import { vent } from '#base/bus';
import { press, visibleElements } from './elements';
import { type Flags, type LocalSettings, startFlags } from './localSettings';

export interface Wait {
  /** A label for the reader. */
  title?: string;
  /** Only visible elements match. */
  selector: string;
  /** Milliseconds between two checks. */
  interval: number;
  callback?(elements: [HTMLElement, ...HTMLElement[]]): void;
}

/** The script's flags and actions. A developer finds it in the console as `automation`. */
export class Automation {
  readonly flags: Flags;

  constructor(readonly settings: LocalSettings) {
    this.flags = { ...startFlags, ...settings.flags };
  }

  /** Polls until the selector matches, then calls back once. */
  waitFor({ selector, interval, callback }: Wait): this {
    const timer = setInterval(() => {
      const [first, ...others] = visibleElements(selector);
      if (!first || !callback) return;
      clearInterval(timer);
      callback([first, ...others]);
    }, interval);
    return this;
  }

  /** Shows a numbered notice every three seconds, until the page is closed. */
  cycleNotifications(): void {
    let counter = 1;
    setInterval(() => {
      counter += 1;
      const notice = { type: 'messageSent', title: 'Test notice', message: `${counter} messages sent`, delay: 5000 };
      vent.pub('custom:alert:event', notice);
    }, 3000);
  }

  composeNewMesage(): void {
    press('.ModuleActionBar .compose-message');
  }
}
