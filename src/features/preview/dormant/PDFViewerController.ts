import { html, render } from 'lit-html';
import { styleMap } from 'lit-html/directives/style-map.js';
import type { PageViewport } from 'pdfjs-dist';
import { App } from '#app/App';
import type { PdfPage } from '../viewers/PdfPage';
import { PdfPageViewerController } from '../viewers/PdfPageViewerController';

/** The members of an annotation that its control needs. */
interface Annotation {
  id: string;
  subtype: string;
  rect: [left: number, bottom: number, right: number, top: number];
  fieldType?: string;
  fieldName?: string;
  fieldFlags?: number;
  options?: Array<{ exportValue: string; displayValue: string }>;
}

const radioFlag = 32_768;
/** Keeps a field named "submit" or "action" from shadowing that member of the form element. */
const prefix = 'pdf-field-';

/** The page viewer, with live controls over the document's form fields where the portal allows that. */
export class PDFViewerController extends PdfPageViewerController {
  override async render(data: ArrayBuffer): Promise<void> {
    await super.render(data);
    if (App.portalPermissionsManager.isPDFFillable) await Promise.all(this.pages.map(renderForm));
  }
}

async function renderForm({ source, layer }: PdfPage): Promise<void> {
  if (!source) return;
  const annotations: Annotation[] = await source.getAnnotations();
  const fields = annotations.filter(({ subtype }) => subtype === 'Widget');
  if (fields.length === 0) return;
  const viewport = source.getViewport({ scale: 1 });
  const form = html`
    <form class="annotation-form canvas-form-${source.pageNumber}" @submit=${(event: Event) => event.preventDefault()}>
      ${fields.map((field) => control(field, viewport))}
    </form>`;
  render(form, layer);
}

function control({ id, rect, fieldType, fieldName = '', fieldFlags = 0, options }: Annotation, viewport: PageViewport) {
  const place = styleMap(placeOf(rect, viewport));
  const name = prefix + fieldName;
  if (fieldType === 'Ch' && options?.length)
    return html`
      <select id=${prefix + id} name=${name} aria-label=${fieldName} style=${place} @change=${markEdited}>
        ${options.map(({ exportValue, displayValue }) => html`<option value=${exportValue}>${displayValue}</option>`)}
      </select>`;
  const buttonType = fieldFlags & radioFlag ? 'radio' : 'checkbox';
  const type = fieldType === 'Btn' ? buttonType : 'text';
  return html`<input id=${prefix + id} type=${type} name=${name} aria-label=${fieldName} style=${place} @input=${markEdited} />`;
}

/** An edited control covers the stored value that is drawn beneath it. */
function markEdited({ target }: Event): void {
  (target as HTMLElement).classList.add('edited');
}

function placeOf([left, bottom, right, top]: Annotation['rect'], viewport: PageViewport) {
  const [x1, y1] = viewport.convertToViewportPoint(left, bottom) as [number, number];
  const [x2, y2] = viewport.convertToViewportPoint(right, top) as [number, number];
  const scaled = (points: number) => `calc(var(--scale) * ${points}px)`;
  const [width, height] = [Math.abs(x2 - x1), Math.abs(y2 - y1)];
  return {
    left: scaled(Math.min(x1, x2)),
    top: scaled(Math.min(y1, y2)),
    width: scaled(width),
    height: scaled(height),
    fontSize: scaled(Math.floor(Math.min(width, height))),
  };
}
