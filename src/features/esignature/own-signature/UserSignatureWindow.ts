import { html, type TemplateResult } from 'lit-html';
import { ModalWindow, type ModalWindowOptions } from '#view/windows/ModalWindow';
import { fullScreenLayout, type PictureKind } from './canvasSizes';
import { kindName } from './kindName';
import { PictureEditor, type PictureEditorOwner } from './PictureEditor';
import './UserSignatureWindow.css';

interface Options extends ModalWindowOptions, Pick<PictureEditorOwner, 'upload'> {
  subType: PictureKind;
}

/** Milliseconds. A turning phone reports several sizes before the final one. */
const settleTime = 100;

/** The full-screen drawing window of phones. Tells on closing whether it was cancelled or its drawing stored. */
export class UserSignatureWindow extends ModalWindow<Options, [reason: 'cancel' | 'stored']> {
  private readonly editor = new PictureEditor(this.options.subType, {
    upload: this.options.upload,
    onCancel: () => this.close('cancel'),
    onStored: () => this.isMounted && this.close('stored'),
    update: () => this.update(),
  });
  private isPortrait = false;

  constructor(options: Options) {
    super({ ...options, title: kindName(options.subType), noheader: true, className: 'UserSignatureWindow' });
    this.editor.reset({ isDrawing: true });
    this.onOrientation();

    let timer: ReturnType<typeof setTimeout> | undefined;
    const observer = new ResizeObserver(() => {
      clearTimeout(timer);
      timer = setTimeout(() => this.onOrientation(), settleTime);
    });
    observer.observe(this.root);
    this.stops.push(() => {
      observer.disconnect();
      clearTimeout(timer);
    });
  }

  /** The window is open and holds a drawing. */
  get hasChanges(): boolean {
    return this.isMounted && !this.editor.canvas.isEmpty;
  }

  private onOrientation(): void {
    const layout = fullScreenLayout(this.options.subType, { width: innerWidth, height: innerHeight });
    this.isPortrait = layout.orientation === 'portrait';
    this.editor.canvas.setLayout(layout);
    this.update();
  }

  protected body(): TemplateResult {
    return html`
      ${this.editor.canvas.element}
      <div class="controls ${this.isPortrait ? 'portrait' : ''}">
        <p class="title" aria-hidden="true">${this.options.title}</p>
        ${this.editor.buttons()}
      </div>`;
  }
}
