import './DOZTrackleaf.css';
import { html, type TemplateResult } from 'lit-html';
import { vent } from '#base/bus';
import { Presenter } from '#view/Presenter';
import { renewed } from '#view/renewed';
import { answerPane, composePane } from './draft/composePane';
import { filePane } from './file/filePane';
import { messagePane } from './message/messagePane';
import { emptyPane } from './parts/pane';
import type { Sheet } from './Sheet';

/** Draws the sheet's record into the holder. Mounts itself on construction. */
export class DOZTrackleaf extends Presenter {
  constructor(
    holder: HTMLElement,
    private readonly sheet: Sheet,
  ) {
    super(holder, { state: ({ portal }) => portal });
    this.stops.push(sheet.onChange(() => this.update()));
    vent.on('portal:permissions:update', this.update, this);
    // a file's details have only the uploader's address
    vent.on('usercontacts:update', this.update, this);
    this.mount();
  }

  protected template(): TemplateResult {
    const { shown } = this.sheet;
    // renewed, so that no focus, tooltip or scroll position passes from one item to the next
    return html`
      <div
        class="DOZ-Trackleaf language-${document.documentElement.lang}"
        @dragenter=${forbiddenDragging}
        @dragover=${forbiddenDragging}
        @drop=${forbiddenDragging}
      >
        ${renewed(shown, this.pane())}
      </div>`;
  }

  private pane(): TemplateResult {
    const { sheet } = this;
    const { shown, draft } = sheet;
    if (sheet.isBlank) return emptyPane(sheet);
    switch (shown.kind) {
      case 'message':
      case 'recall':
        return messagePane(sheet, shown);
      case 'file':
        return filePane(sheet, shown);
      case 'compose':
        return draft ? composePane(sheet, draft) : emptyPane(sheet);
      case 'composeMessage':
        return draft ? answerPane(sheet, draft) : emptyPane(sheet);
      case 'basic':
        return shown.pane ? shown.pane(sheet, shown.mail) : emptyPane(sheet);
      case 'empty':
        return emptyPane(sheet);
    }
  }
}

/** Refuses a file outside the drop areas, which the browser would otherwise open in place of the application. */
function forbiddenDragging(event: DragEvent): void {
  if ((event.target as Element).closest('.drop-area')) return;
  event.preventDefault();
  if (event.dataTransfer) Object.assign(event.dataTransfer, { dropEffect: 'none', effectAllowed: 'none' });
}
