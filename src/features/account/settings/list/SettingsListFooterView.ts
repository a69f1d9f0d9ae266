import { html } from 'lit-html';
import { Version } from '#app/settings';
import { Locale } from '#locale/Locale';
import { Presenter } from '#view/Presenter';

/** A version of the 5 series is presented to users as 6. */
export const shownVersion = (version: string): string => version.replace(/^5(?=.)/, '6');

export class SettingsListFooterView extends Presenter {
  protected template() {
    const { VERSION, VERSION_PREFIX } = Locale.View;
    return html`
      <p class="SettingsListFooterView">
        <b>${VERSION}:</b> <span>${VERSION_PREFIX}</span> <span>${shownVersion(Version.VERSION)}</span>
      </p>`;
  }
}
