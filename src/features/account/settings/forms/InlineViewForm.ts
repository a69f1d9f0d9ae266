/*
 * Shows a table of switches, one row per webmail host and one column per channel, and stores them
 * in the browser's preferences. Each host has a single stored preference, which `read` spreads
 * over both of its cells and `store` folds back into one.
 */
import { html } from 'lit-html';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { DOZAccount } from './DOZAccount';
import { channelHeader, switchCell } from './switchTable';

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** Secure messages are shown inline in that webmail host. */
    'inline-setting-gmail'?: boolean;
    'inline-setting-office'?: boolean;
  }
}

const channels = ['push', 'inapp'] as const;

type Host = 'gmail' | 'office';
/**
 * Has four keys, such as 'gmail:push'. The `as const` on `channels` is what lets the type spell
 * them out.
 */
type Switches = Record<`${Host}:${(typeof channels)[number]}`, boolean>;

/** The inline view options. They are preferences of this browser, so saving makes no request. */
export class InlineViewForm extends DOZAccount<Switches> {
  protected readonly name = 'email';

  protected read(): Switches {
    const { 'inline-setting-gmail': gmail = false, 'inline-setting-office': office = false } = App.getPref();
    return { 'gmail:push': gmail, 'gmail:inapp': gmail, 'office:push': office, 'office:inapp': office };
  }

  /**
   * Replaces the request of the base class and its alert, so `send` and `onSaved` do not run here.
   */
  protected override async store(): Promise<boolean> {
    // A host counts as on only if both cells are on. With 'gmail:push' true and 'gmail:inapp'
    // false, false is stored, and the base class then reads both cells back as off.
    const isOn = (host: Host) => channels.every((channel) => this.edited[`${host}:${channel}`]);
    App.setPref({ 'inline-setting-gmail': isOn('gmail'), 'inline-setting-office': isOn('office') });
    vent.pub('alert:event', { title: Locale.Account.SECURE_OPTIONS_UPDATED });
    return true;
  }

  protected fields() {
    return html`
      <table class="setting-list">
        <thead><tr><td></td>${channels.map(channelHeader)}</tr></thead>
        <tbody>
          ${this.row('gmail', Locale.Account.CHROME_GMAIL)} ${this.row('office', Locale.Account.CHROME_OFFICE)}
        </tbody>
      </table>`;
  }

  private row(host: Host, rowLabel: string) {
    const cells = channels.map((channel) => {
      const name = `${host}:${channel}` as const;
      const isOn = this.edited[name];
      return switchCell({ rowLabel, channel, isOn, onToggle: () => this.edit({ [name]: !isOn }) });
    });
    return html`<tr><th scope="row">${rowLabel}</th>${cells}</tr>`;
  }
}
