import { html, nothing, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { convertToCssPosition, type PageSize, placeholderDimensions } from '#model/signing/geometry';
import { placeStyle } from '../../boxes/boxLayout';
import { type Corner, cornerPosition } from '../qrCorners';

/** Stands for the QR code in a corner of this page. */
export function qrcodePlaceholder(corner: Corner, page: PageSize): TemplateResult {
  const size = placeholderDimensions.qrcode;
  // `cornerPosition` gives a stored page position, which must be converted before it can serve as
  // a style.
  const position = convertToCssPosition(cornerPosition(corner, page), size, page);
  return html`
    <div
      class="qrcode-placeholder on-page icon-qr-code"
      role="img"
      aria-label=${Locale.ESIGNATURE.DESIGN.QRCODE_CORNERS[corner]}
      .style=${placeStyle(position, size)}
    ></div>`;
}

/** Covers the first page while the user chooses the corner. */
export function qrcodeHint(hasText: boolean, onSet: () => void, onNext: () => void): TemplateResult {
  // Despite their keys, the CANCEL text labels the button that keeps the corner, and CONFIRM the
  // one that moves on to the next.
  const { MESSAGE, CANCEL: SET, CONFIRM: NEXT } = Locale.ESIGNATURE.DESIGN.QRCODE_LOCATION;
  return html`
    <div class="qrcode-cover">
      <div class="qrcode-hint">
        ${hasText ? html`<p class="content">${MESSAGE}</p>` : nothing}
        <button class="btn btn-primary" @click=${onSet}>${SET}</button>
        <button class="btn btn-normal" @click=${onNext}>${NEXT}</button>
      </div>
    </div>`;
}
