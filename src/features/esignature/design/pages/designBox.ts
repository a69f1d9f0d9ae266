/*
 * Builds the markup of a box, both as an editable element on a page and as the picture that
 * follows a drag. The two share caption, text and signer style, so they look alike. The box holds
 * no state of its own: its events go to `BoxActions` together with the box object it was rendered
 * from, and the result shows with the next render.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { type PageSize, placeholderDimensions } from '#model/signing/geometry';
import { boxStyle, placeStyle } from '../../boxes/boxLayout';
import { boxCaption, boxClass, boxName } from '../../boxes/boxLook';
import type { DesignBox } from '../Design';
import { signatoryInitials, signatoryName, signerStyle } from '../signatory';

/**
 * What is known of a box before it has an id and a place, as when a tag is pressed.
 */
export type BoxKind = Pick<DesignBox, 'email' | 'type'>;

export interface BoxActions {
  readonly signatories: readonly string[];
  onPress(event: PointerEvent, box: DesignBox): void;
  onKeyDown(event: KeyboardEvent, box: DesignBox): void;
  toggleAllPages(box: DesignBox): void;
  remove(box: DesignBox): void;
}

/**
 * Also serves `DesignPages` as a key for redrawing, so a box is redrawn when its signatory's name
 * changes.
 */
export const designBoxName = (box: DesignBox): string => `${signatoryName(box.email)}: ${boxName(box)}`;

const text = ({ email, type }: BoxKind) =>
  html`<span class="line">${type === 'Signature' ? signatoryName(email) : signatoryInitials(email)}</span>`;

/** Initials alone may not tell two signers apart, so their caption adds the name. */
const caption = ({ email, type }: BoxKind) => html`
  <span class="box-caption" aria-hidden="true">
    ${boxCaption(type)}${type === 'Initials' ? ` · ${signatoryName(email)}` : nothing}
  </span>`;

/** A box in a design, with the controls that show while it has the pointer or the focus. */
export function designBox(box: DesignBox, page: PageSize, actions: BoxActions): TemplateResult {
  const name = designBoxName(box);
  // Keys are handled on the wrapper, so they work from the box's button and from its controls
  // alike. `live` compares with the checkbox's real state, which a click changes before the design
  // does. Past the middle of the page the controls get `at-end`: on a page 600 wide, a box at x
  // 320 does, since 320 > 300.
  return html`
    <div
      class="${boxClass(box.type)} designMode"
      tabindex="-1"
      data-placeholder-id=${box.id}
      group-id=${box.group ?? nothing}
      .style=${boxStyle(box, page) + signerStyle(box.email, actions.signatories)}
      @keydown=${(event: KeyboardEvent) => actions.onKeyDown(event, box)}
    >
      ${caption(box)}
      <button
        class="input-placeholder"
        aria-label=${box.type === 'Initials' ? `${signatoryInitials(box.email)}, ${name}` : name}
        aria-describedby="design-box-keys"
        @pointerdown=${(event: PointerEvent) => actions.onPress(event, box)}
      >${text(box)}</button>
      <div class="box-controls ${box.xPosition > page.width / 2 ? 'at-end' : ''}">
        <label class="apply-all">
          <input
            class="checkbox"
            type="checkbox"
            .checked=${live(box.group !== undefined)}
            @change=${() => actions.toggleAllPages(box)}
          >
          ${Locale.ESIGNATURE.DESIGN.ALL_PAGE_TEXT}
        </label>
        <button
          class="actionbtn icon-close"
          aria-label=${fill(Locale.ESIGNATURE.DESIGN.BOX.REMOVE, { '{name}': name })}
          @click=${() => actions.remove(box)}
        ></button>
      </div>
    </div>`;
}

/** A box at its real size, to follow the pointer. */
export function boxPicture(kind: BoxKind, scale: number, signatories: readonly string[]): TemplateResult {
  // The place is the origin because the picture has no position on a page. It brings its own
  // `--scale`, such as 1.5 when a page of 600 units is shown 900 pixels wide.
  const place = placeStyle({ x: 0, y: 0 }, placeholderDimensions[kind.type]);
  return html`
    <div class=${boxClass(kind.type)} .style=${`--scale: ${scale}; ${place} ${signerStyle(kind.email, signatories)}`}>
      ${caption(kind)}
      <div class="input-placeholder">${text(kind)}</div>
    </div>`;
}
