/*
 * Lists the signatories with their tags and adds tooltips to those tags. Pressing a tag starts a
 * drag through `DesignPages.dragNew`, while a click, which the keyboard can cause too, places a
 * box in view through `addInView`. The list must be in the DOM before the tooltips are added.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { tooltipFactory } from '#view/tooltips/tooltipFactory';
import type { BoxType } from '../../boxes/boxLayout';
import type { DesignPages } from '../pages/DesignPages';
import { signatoryName, signerStyle, visibleAddress } from '../signatory';

/** The signatories, each with the two tags that make new boxes. Without `pages` the tags are disabled. */
export function esignatureDesignContactList(signatories: readonly string[], pages?: DesignPages): TemplateResult {
  const { SIGN, INITIAL } = Locale.ESIGNATURE.DESIGN;
  // A disabled tag stays focusable, because its tooltip may tell the reason.
  const tag = (email: string, type: BoxType, label: string) => html`
    <button
      class="tag icon-horizontal-tag"
      data-email=${email}
      data-type=${type}
      aria-label="${label}: ${signatoryName(email)}"
      aria-disabled=${!pages}
      @pointerdown=${(event: PointerEvent) => pages?.dragNew(event, { email, type })}
      @click=${() => pages?.addInView({ email, type })}
    >${label}</button>`;
  const tile = (email: string) => {
    // With no visible address the name moves up to the first line and the second line is left out,
    // so it is not shown twice.
    const [name, address] = [signatoryName(email), visibleAddress(email)];
    return html`
      <li class="icon-user" .style=${signerStyle(email, signatories)}>
        <span class="line" title=${address ?? nothing}>${address ?? name}</span>
        ${address ? html`<small class="line">${name}</small>` : nothing}
        <div class="tags">${tag(email, 'Signature', SIGN)} ${tag(email, 'Initials', INITIAL)}</div>
      </li>`;
  };
  return html`<ul id="esignatureContactList">${signatories.map(tile)}</ul>`;
}

/** Returns the functions that remove the tooltips. */
export function addTagTooltips(root: HTMLElement, mayPlaceBoxes: boolean): Array<() => void> {
  // Finds only the tags that are rendered now; the caller has to run the returned functions to get
  // rid of their tooltips.
  return [...root.querySelectorAll<HTMLElement>('.tag')].map((tag) => {
    const content = () => {
      const { SIGN_TOOLTIP, INITIAL_TOOLTIP, INLINE_DISABLED } = Locale.ESIGNATURE.DESIGN;
      // Relies on the `data-type` that the list writes on its tags.
      const usage = tag.dataset.type === 'Signature' ? SIGN_TOOLTIP : INITIAL_TOOLTIP;
      return html`<p>${mayPlaceBoxes ? usage : INLINE_DISABLED}</p>`;
    };
    return tooltipFactory.create(tag, { content, position: 'top', theme: 'tag-tooltip', minWidth: 0, maxWidth: 320 });
  });
}
