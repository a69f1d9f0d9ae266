import { html, nothing } from 'lit-html';
import { currentMailbox } from '#app/routing/currentRoute';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { Presenter, type PresenterOptions } from '../Presenter';

export interface LoaderOptions extends PresenterOptions {
  /** Defaults to "Decrypting data...". */
  text?: string | undefined;
  /** Full-page variant with a Back button. */
  shadowedFullScreen?: boolean;
}

declare module '#base/bus' {
  interface AppEvents {
    /** The user cancelled the sign-in or the download. */
    'cancel:login:xhr': [];
    'cancel:download:attachment:xhr': [];
  }
}

/** A loading indicator with a status text. Mounts itself on construction. */
export class AjaxLoaderView extends Presenter<LoaderOptions> {
  private shown = this.options.text;
  private isInMailbox = false;

  constructor(root: HTMLElement, options?: LoaderOptions) {
    super(root, options);
    this.mount();
  }

  text(text: string | undefined): void {
    this.shown = text;
    this.isInMailbox = false;
    this.update();
  }

  /**
   * In the mailbox modules, the text becomes "Updating..." until `text` sets another: mail from a connected account is
   * not encrypted, so the default text would be wrong there.
   */
  override show(): void {
    this.isInMailbox = currentMailbox() !== undefined;
    this.update();
    super.show();
  }

  protected template() {
    const back = html`<button class="cancel btn btn-text icon-left" @click=${this.onBackClicked}>${Locale.Shell.BACK}</button>`;
    return html`
      <div class="AjaxLoaderView" role="status">
        <span class="ajax-loader-text">${this.isInMailbox ? Locale.Lists.UPDATING : (this.shown ?? Locale.Lists.LOADING)}</span>
        ${this.options.shadowedFullScreen ? back : nothing}
      </div>`;
  }

  private onBackClicked(event: Event): void {
    event.preventDefault();
    const isSignIn = this.root.closest('.login-in-loader') !== null;
    vent.pub(isSignIn ? 'cancel:login:xhr' : 'cancel:download:attachment:xhr');
  }
}
