import { html } from 'lit-html';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { onReconnect } from '#view/onReconnect';
import { Presenter, type PresenterOptions } from '#view/Presenter';

interface ListErrorOptions extends PresenterOptions {
  /** The search keyword. */
  searchFilter?: string;
}

/** The error state of a list that failed to load, with a button that repeats the request. */
export class ListError extends Presenter<ListErrorOptions> {
  constructor(root: HTMLElement, options: ListErrorOptions) {
    super(root, options);
    this.mount();
  }

  protected template() {
    const keyword = this.options.searchFilter ?? '';
    const retry = () => vent.pub('search:module:list', { keyword, reset: true, source: 'refresh-button' });
    const refresh = () => vent.pub('refresh:module:list', true, 'network-resume');
    return html`
      <div class="in-place icon-caution" role="alert" ${onReconnect(refresh)}>
        <h3>${Locale.Lists.SERVER_ERROR}</h3>
        <button class="btn btn-normal icon-refresh" @click=${retry}>${Locale.MessageList.REFRESH}</button>
      </div>`;
  }
}
