/*
 * Fills the page with a looping, muted video and one heading and message, both taken from the same
 * locale entry according to `reason`.
 */
import { html } from 'lit-html';
import { Locale } from '#locale/Locale';
import { Presenter, type PresenterOptions } from '#view/Presenter';

interface HaltOptions extends PresenterOptions {
  /**
   * `reason` also becomes a class name, so `suspended` gives `suspended-mode`. Anything that
   * selects on that class depends on these exact words.
   */
  reason: 'maintenance' | 'suspended';
}

/** Replaces the whole app, until the next reload, when the portal is in maintenance or suspended. */
export class HaltScreen extends Presenter<HaltOptions> {
  protected template() {
    const { reason } = this.options;
    const { TITLE, MESSAGE } = reason === 'maintenance' ? Locale.Login.MAINTENANCE_MODE : Locale.Login.SUSPENDED_MODE;
    return html`
      <main class="halt-screen ${reason}-mode">
        <video autoplay loop muted playsinline aria-hidden="true">
          <source src="/images/movies/maint_mode_360p.mp4" type="video/mp4">
        </video>
        <h1>${TITLE}</h1>
        <p class="icon-gorilla">${MESSAGE}</p>
      </main>`;
  }
}
