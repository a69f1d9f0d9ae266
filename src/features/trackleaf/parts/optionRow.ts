import { html, nothing, type TemplateResult } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import type { OptionName, Tip } from '../tooltips/tooltips';
import { infoButton, withTooltip } from '../tooltips/withTooltip';

const rowClasses: Record<OptionName, string> = {
  replyFreeze: 'module-message-replyfreeze',
  forwardFreeze: 'module-message-forwardfreeze',
  confidential: 'module-message-confidential',
  fyeo: 'module-message-fyeo',
  messageSelfDestruct: 'module-message-selfdestruct',
  messageExpiry: 'module-message-expiry',
  tracking: 'module-message-tracking-option',
  sharedTracking: 'module-message-tracking-option shared',
  esignsReminder: 'module-message-reminders',
};

export interface OptionRow {
  option: OptionName;
  /** The input's name and id. */
  name: string;
  label: string;
  isOn: boolean;
  tip: Tip | undefined;
  /** Drawn as a tick or a dash instead of a switch. */
  isReadOnly?: boolean;
  /** Looks unavailable. A click still reaches `onClick`, which can explain why. */
  isDisabled?: boolean;
  /** Gives the row the `enabled` look although the switch is off. */
  isMarked?: boolean;
  /** A second line, in a `small` or a `.btn-link`. */
  detail?: TemplateResult | '' | undefined;
  /** A tooltip on the switch itself. */
  switchTip?: Tip | undefined;
  onClick?: (() => void) | undefined;
}

/** One security option, for a `ul.options`. The switch shows `isOn` and nothing else: a click never turns it by itself. */
export function optionRow(row: OptionRow): TemplateResult {
  const { option, name, label, isOn, tip, isReadOnly, isDisabled, isMarked, detail, switchTip, onClick } = row;
  const look = `${isReadOnly ? 'onoffswitch-readonly' : 'onoffswitch-ios'} ${isDisabled || isReadOnly ? 'disabled' : ''}`;
  const onChange = ({ target }: Event) => {
    (target as HTMLInputElement).checked = isOn;
    onClick?.();
  };
  return html`
    <li class="${rowClasses[option]} ${isOn || isMarked ? 'enabled' : ''}">
      <span class="onoffswitch ${look}">
        <input
          class="onoffswitch-checkbox"
          type="checkbox"
          role="switch"
          id=${name}
          name=${name}
          .checked=${live(isOn)}
          ?disabled=${!onClick}
          aria-readonly=${isReadOnly && onClick ? 'true' : nothing}
          @change=${onChange}
          ${withTooltip(switchTip)}
        >
        <span class="onoffswitch-inner"></span>
      </span>
      <label for=${name}>${label}</label>
      ${detail} ${infoButton(label, tip)}
    </li>`;
}
