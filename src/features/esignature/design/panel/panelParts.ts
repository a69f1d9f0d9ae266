/*
 * Holds the building blocks of the design panel: a titled section, the sender's details, a switch
 * and the chooser for the QR code's corner. Switch and chooser are controlled by their caller:
 * they report a click through a callback and show a new state only when rendered with it.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { store } from '#app/store';
import { Locale } from '#locale/Locale';
import { fullName } from '#model/people/contactNames';
import type { Corner } from '../qrCorners';

export const panel = (title: string, body: unknown): TemplateResult => html`
  <section class="panel">
    <h3>${title}</h3>
    ${body}
  </section>`;

/** The portal and the sender. */
export function senderDetails(): TemplateResult {
  const { portal } = store.getState();
  // An empty name or user level is filtered out along with its separator, so no stray dot is left.
  return html`
    <div class="design-sender">
      ${portal.penIcon ? html`<img src=${portal.penIcon} alt="">` : nothing}
      <p>
        <span class="line">${portal.penName}</span>
        <small>${[fullName(portal), portal.userLevel].filter(Boolean).join(' · ')}</small>
      </p>
    </div>
    <p class="design-method icon-check">${Locale.ESIGNATURE.DESIGN.DOCUMENTS}</p>`;
}

export interface Switch {
  id: string;
  label: string;
  detail?: string | null | undefined;
  isOn: boolean;
  isEnabled: boolean;
  onClick(): void;
}

/** The switch shows `isOn` and nothing else: a click never turns it by itself. */
export function switchRow({ id, label, detail, isOn, isEnabled, onClick }: Switch): TemplateResult {
  // The browser has already flipped the checkbox when this runs. It is set back before `onClick`,
  // so that a render caused by `onClick` has the last word; if the caller refuses the change, the
  // old state stays.
  const onChange = ({ target }: Event) => {
    (target as HTMLInputElement).checked = isOn;
    onClick();
  };
  return html`
    <div class="design-switch">
      <span class="onoffswitch">
        <input
          id=${id}
          class="onoffswitch-checkbox"
          type="checkbox"
          role="switch"
          .checked=${live(isOn)}
          ?disabled=${!isEnabled}
          @change=${onChange}
        >
      </span>
      <label for=${id}>${label} ${detail ? html`<small>${detail}</small>` : nothing}</label>
    </div>`;
}

/** A page with a box in each corner. Disabled while no corner is chosen. */
export function cornerChooser(chosen: Corner | false, onChoose: (corner: Corner) => void): TemplateResult {
  const { QRCODE_CORNERS, QRCODE_TL } = Locale.ESIGNATURE.DESIGN;
  // `live` checks against the radio's real state, because a click selects it before `chosen`
  // changes.
  const box = (corner: Corner) => html`
    <label class=${corner}>
      <input
        class="checkbox"
        type="radio"
        name="qr-corner"
        aria-label=${QRCODE_CORNERS[corner]}
        .checked=${live(corner === chosen)}
        ?disabled=${!chosen}
        @change=${() => onChoose(corner)}
      >
    </label>`;
  return html`
    <div class="qr-corners" role="radiogroup" aria-label=${QRCODE_TL.TITLE}>
      ${box('tl')} ${box('tr')}
      <p>${QRCODE_TL.POSITION}</p>
      ${box('bl')} ${box('br')}
    </div>`;
}
