import { html, type TemplateResult } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { Locale } from '#locale/Locale';

export type Channel = 'email' | 'push' | 'inapp';

interface SwitchCell {
  rowLabel: string;
  channel: Channel;
  isOn: boolean;
  /** A locked switch still takes the focus and clicks, so that `onToggle` can explain the lock. */
  isLocked?: boolean;
  onToggle(): void;
}

function channelLabel(channel: Channel): string {
  const { EMAIL, MOBILE, DESKTOP } = Locale.Account;
  return { email: EMAIL, push: MOBILE, inapp: DESKTOP }[channel];
}

export const channelHeader = (channel: Channel): TemplateResult =>
  html`<th scope="col" class="channel">${channelLabel(channel)}</th>`;

export function switchCell({ rowLabel, channel, isOn, isLocked = false, onToggle }: SwitchCell): TemplateResult {
  const onChange = ({ target }: Event) => {
    (target as HTMLInputElement).checked = isOn;
    onToggle();
  };
  return html`
    <td class="channel">
      <span class="onoffswitch ${channel} ${isLocked ? 'disabled' : ''}">
        <input class="onoffswitch-checkbox" type="checkbox" role="switch" aria-disabled=${isLocked}
          aria-label="${rowLabel}: ${channelLabel(channel)}" .checked=${live(isOn)} @change=${onChange}>
      </span>
    </td>`;
}
