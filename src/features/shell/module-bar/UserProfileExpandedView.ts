import { html } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction, ModuleNames, routeText } from '#app/routing/route';
import { Locale } from '#locale/Locale';
import { Presenter } from '#view/Presenter';
import { FontSizeController } from '#widgets/font-size/FontSizeController';

const settings = { module: ModuleNames.Settings, folder: 'i', action: ModuleAction.View, guid: 'profile' };

/** What the profile unfolds: the text sizes and a link to the account settings. */
export class UserProfileExpandedView extends Presenter {
  protected override onMount(): void {
    const fontSize = new FontSizeController(this.root.querySelector('.font-size-container')!);
    this.stops.push(() => fontSize.destroy());
  }

  protected template() {
    const open = (event: Event) => {
      event.preventDefault();
      App.setRoute({ ...settings, subAction: null });
    };
    return html`
      <div class="font-size-container"></div>
      <a class="account-settings-container" href="#${routeText(settings)}" @click=${open}>${Locale.Account.ACCOUNT_SETTINGS}</a>`;
  }
}
