import { type ElementPart, html, nothing, type TemplateResult } from 'lit-html';
import { AsyncDirective, directive } from 'lit-html/async-directive.js';
import { AttachmentsController } from '#widgets/files/AttachmentsController';
import type { AttachmentsListOptions } from '#widgets/files/AttachmentsListPresenter';

/** Mounts a list of tiles into its element, with the options of the first render. */
class MountList extends AsyncDirective {
  private controller: AttachmentsController | undefined;

  render(_options: AttachmentsListOptions) {
    return nothing;
  }

  override update({ element }: ElementPart, [options]: Parameters<this['render']>) {
    this.controller ??= new AttachmentsController({ ...options, $el: element as HTMLElement, isTrackleaf: true });
    return nothing;
  }

  protected override disconnected(): void {
    this.controller?.destroy();
  }
}

const mountList = directive(MountList);

/** A list of the files or documents in the store. It redraws itself. */
export const attachmentList = (options: AttachmentsListOptions): TemplateResult =>
  html`<div class="attachment-list" ${mountList(options)}></div>`;

/** The list of a message's secure files, or of its documents for approval. */
export function sectionList(forEsignature: boolean, options?: AttachmentsListOptions): TemplateResult {
  return attachmentList({ ...options, forEsignature, name: forEsignature ? 'delivery-esign' : 'delivery-attachment' });
}
