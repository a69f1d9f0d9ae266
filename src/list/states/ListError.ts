import { html } from 'lit-html';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { Presenter } from '#view/Presenter';

/** The error state of a list that failed to load, with a retry button. */
export class ListError extends Presenter {
  constructor(root: HTMLElement) {
    super(root);
    this.mount();
  }

  protected template() {
    const retry = () => vent.pub('force:refresh:module:list', false, 'refresh-button');
    return html`
      <div class="in-place icon-caution" role="alert">
        <h3>${Locale.Lists.SERVER_ERROR}</h3>
        <button class="btn btn-normal icon-refresh" @click=${retry}>${Locale.MessageList.REFRESH}</button>
      </div>`;
  }
}
