import { html } from 'lit-html';
import { Locale } from '#locale/Locale';
import { Presenter, type PresenterOptions } from '#view/Presenter';
import { FontSizeController } from '#widgets/font-size/FontSizeController';

interface Options extends PresenterOptions {
  onSettingsClick(): void;
}

/** What the profile unfolds: the text sizes and a link to the account settings. */
export class UserProfileExpandedView extends Presenter<Options> {
  protected override onMount(): void {
    const fontSize = new FontSizeController(this.root.querySelector('.font-size-container')!);
    this.stops.push(() => fontSize.destroy());
  }

  protected template() {
    return html`
      <div class="font-size-container"></div>
      <a class="account-settings-container" href="#s/i/v/profile/" @click=${this.options.onSettingsClick}>${Locale.Account.ACCOUNT_SETTINGS}</a>`;
  }
}
