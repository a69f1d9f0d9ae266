import { html, nothing, type TemplateResult } from 'lit-html';
import type { PresenterOptions } from '#view/Presenter';
import { Dialog } from '#view/windows/Dialog';

interface AboutOptions extends PresenterOptions {
  title: string;
  sub_title?: string;
  hideCloseIcon?: boolean;
  /** Patent numbers, if any. */
  pattents?: string[];
  /** The copyright line with its link to the terms. */
  copyright: TemplateResult;
}

/** The About dialog. Open it with `show`. */
export class AboutWindow extends Dialog<AboutOptions> {
  protected template() {
    const { title, sub_title, hideCloseIcon, pattents = [], copyright } = this.options;
    return this.frame({
      title,
      subtitle: sub_title,
      body: html`
        <img src="/images/quorvel.svg" alt="Quorvel">
        ${pattents.length > 0 ? html`<section><h3>USPTO</h3>${pattents.map((one) => html`<p>${one}</p>`)}</section>` : nothing}
        <p>${copyright}</p>`,
      buttons: [],
      onCloseClicked: hideCloseIcon ? undefined : () => this.close(),
    });
  }
}
