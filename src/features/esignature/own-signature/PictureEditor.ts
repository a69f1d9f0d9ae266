import { html, nothing, type TemplateResult } from 'lit-html';
import { versionCompare, versionLabel } from '#app/portal/buildGates';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { defaultCanvasSize, type PictureKind } from './canvasSizes';
import { UserSignatureCanvas } from './UserSignatureCanvas';
import type { UploadResult } from './uploadPicture';

export interface PictureEditorOwner {
  /** Null restores the default picture. */
  upload(picture: Blob | null): Promise<UploadResult>;
  onCancel(): void;
  /** The new picture has been stored, and nothing has been drawn since. */
  onStored(): void;
  update(): void;
}

/** A canvas with the buttons that replace one picture: by a drawing, by a file or by the default. */
export class PictureEditor {
  readonly canvas: UserSignatureCanvas;
  /** A new drawing has been started, and stands in place of the stored picture. */
  isDrawing = false;
  private isSaveDisabled = false;
  private readonly chooser = Object.assign(document.createElement('input'), { type: 'file', hidden: true });

  constructor(
    kind: PictureKind,
    private readonly owner: PictureEditorOwner,
  ) {
    this.canvas = new UserSignatureCanvas(defaultCanvasSize[kind]);
    Object.assign(this.chooser, { className: `upload-${kind}`, accept: 'image/*' });
    this.chooser.addEventListener('change', () => this.onFileChosen());
  }

  /** Empties the canvas, to draw on it or to show the stored picture again. */
  reset({ isDrawing }: { isDrawing: boolean }): void {
    this.isDrawing = isDrawing;
    this.isSaveDisabled = false;
    this.canvas.clean();
    this.owner.update();
  }

  buttons(): TemplateResult {
    const { SAVE, CLEAR, DRAW, CANCEL, UPLOAD, DEFAULT } = Locale.SettingsList.USER_SIGNATURE.CANVAS;
    const { isDrawing, isSaveDisabled, owner } = this;
    const hasDefault = versionCompare(MessagingAPI.buildVersion, versionLabel.RC5plus) >= 0;
    const button = (label: string, onClick: () => unknown) =>
      html`<button class="btn btn-text" @click=${onClick}>${label}</button>`;
    // unlike `disabled`, aria-disabled lets the button keep the focus
    const save = html`
      <button
        class="btn btn-primary ${isSaveDisabled ? 'disabled' : ''}"
        aria-disabled=${isSaveDisabled}
        @click=${() => this.onSave()}
      >${SAVE}</button>`;
    return html`
      <div class="toolbar">
        ${isDrawing ? save : nothing}
        <button class="btn btn-normal draw" @click=${() => this.reset({ isDrawing: true })}>${isDrawing ? CLEAR : DRAW}</button>
        ${isDrawing ? button(CANCEL, () => owner.onCancel()) : nothing}
        ${button(UPLOAD, () => this.chooser.click())}
        ${hasDefault ? button(DEFAULT, () => this.upload(null)) : nothing}
        ${this.chooser}
      </div>`;
  }

  /** A drawing that the service has refused cannot be saved again until it is cleared. */
  private async onSave(): Promise<void> {
    if (this.isSaveDisabled) return;
    if (this.canvas.isEmpty) {
      const { TITLE, MESSAGE } = Locale.SettingsList.USER_SIGNATURE.EMPTY;
      vent.pub('alert:event', { title: TITLE, text: MESSAGE });
      return;
    }
    const { version } = this.canvas;
    this.disableSave(true);
    const picture = await this.canvas.getData();
    if (picture) await this.upload(picture, version);
    else this.disableSave(false);
  }

  /** A drawing that the user has begun or continued meanwhile stays. */
  private async upload(picture: Blob | null, version = this.canvas.version): Promise<void> {
    const result = await this.owner.upload(picture);
    if (version !== this.canvas.version || result === 'failed') this.disableSave(false);
    else if (result === 'stored') this.owner.onStored();
  }

  private disableSave(isDisabled: boolean): void {
    this.isSaveDisabled = isDisabled;
    this.owner.update();
  }

  private onFileChosen(): void {
    const file = this.chooser.files?.[0];
    // so that choosing the same file again is a change too
    this.chooser.value = '';
    if (file) void this.upload(file);
  }
}
