/*
 * Shows the progress of running uploads after a send and reads out the names of finished files.
 * Count and percentage are computed from the store at each render, so the class holds just its
 * visibility, the names still to be spoken and one pending timer. A send makes the bar visible,
 * progress schedules renders while it is, and the last ended upload or the button hides it.
 */
import { html } from 'lit-html';
import { styleMap } from 'lit-html/directives/style-map.js';
import { watch } from '#app/store';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { getAttachmentsInfo } from '#model/files/attachmentsInfo';
import { Upload } from '#model/files/Upload';
import { announce } from '#view/announce';
import { Presenter } from '#view/Presenter';
import { progressOf } from './progressOf';
import './PopupProgressPresenter.css';

const renderInterval = 200;

/** More files than this are counted instead of named. */
const maxNames = 5;

const trackedFiles = () => getAttachmentsInfo().all;

/**
 * The bar above the main page that follows the uploads of a sent message. Mounts on construction, hidden. Screen readers
 * hear of all uploads, once none is running any more.
 */
export class PopupProgressPresenter extends Presenter {
  private isVisible = false;
  /** Names of the uploaded files that have not been announced yet. */
  private uploaded: string[] = [];
  private renderTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(root: HTMLElement) {
    super(root);
    this.stops.push(watch(trackedFiles, () => this.onProgress()));
    for (const event of ['attachment:progress', 'attachment:error', 'attachment:removed'] as const)
      vent.on(event, this.onProgress, this);
    // This has to run before announceUploads handles the same event, or the name of the last file
    // would be missing from the announcement.
    vent.on('attachment:uploaded', (guid) => this.uploaded.push(Upload.recordOf(guid)!.fileName), this);
    for (const event of ['attachment:uploaded', 'attachment:error', 'attachment:removed'] as const)
      vent.on(event, this.announceUploads, this);
    vent.on('all:attachments:uploaded', this.onHide, this);
    vent.on('message:sent', this.onMessageSent, this);
    this.mount();
  }

  protected template() {
    const { UPLOADING, FILES, HIDE } = Locale.ProgressUI;
    const { remaining, percent } = progressOf(trackedFiles());
    return html`
      <section class="popup-progress ${this.isVisible ? '' : 'hidden'}" aria-label=${UPLOADING}>
        <span>${UPLOADING} ${remaining} ${FILES}</span>
        <span class="progress" role="progressbar" aria-label=${UPLOADING} aria-valuenow=${percent}>
          <span id="total-bytes-bar" style=${styleMap({ inlineSize: `${percent}%` })}></span>
        </span>
        <span class="percent">${percent} %</span>
        <button id="progressCloseButton" class="actionbtn icon-close" @click=${this.onHide}>${HIDE}</button>
      </section>`;
  }

  protected override onDestroy(): void {
    clearTimeout(this.renderTimer);
    // Publishes the hide event as well, so that listeners told of a shown bar also hear that it
    // has gone.
    this.onHide();
  }

  private onMessageSent(): void {
    if (progressOf(trackedFiles()).remaining === 0) return;
    this.isVisible = true;
    this.update();
    vent.pub('show:progress:ui');
  }

  private announceUploads(): void {
    // A failure or removal can be what ends the last running upload, which is why those events
    // lead here too.
    if (this.uploaded.length === 0 || progressOf(trackedFiles()).remaining > 0) return;
    // Emptying the list while reading it keeps a name from being spoken twice.
    const names = this.uploaded.splice(0);
    announce(`${Locale.File.FINISH_UPLOAD}: ${names.length > maxNames ? names.length : names.join(', ')}`);
  }

  private onProgress(): void {
    if (!this.isVisible) return;
    // A pending timer is kept, not restarted, so a steady stream of events still renders about
    // every 200 ms, with the values of that moment.
    if (progressOf(trackedFiles()).remaining === 0) this.onHide();
    else this.renderTimer ??= setTimeout(() => this.renderProgress(), renderInterval);
  }

  private renderProgress(): void {
    // Without this reset, no later progress could schedule another render.
    this.renderTimer = undefined;
    this.update();
  }

  /**
   * Also runs while the bar is hidden already, so a hide event may come without a show event
   * before it.
   */
  private onHide(): void {
    this.isVisible = false;
    this.update();
    vent.pub('hide:progress:ui');
  }
}
