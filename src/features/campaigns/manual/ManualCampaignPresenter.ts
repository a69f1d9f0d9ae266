/*
 * Keeps one of three slides on screen: a choice, a form, or the identifier made from that form.
 * The handlers change the private fields and then update, and the template is built from those
 * fields again. Submitting the form asks the store action for a campaign in manual mode; the guid
 * in its answer must be kept before the last slide is shown, because that slide's markup and copy
 * buttons read it. A successful copy leads back to the first slide, while a refusal or a failed
 * copy leaves the current one.
 */
import { html, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { ModuleAction } from '#app/routing/route';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { tellRefusal } from '#view/onRefusal';
import { Presenter } from '#view/Presenter';
import { createCampaign } from '../store/campaignActions';
import './ManualCampaignPresenter.css';

/**
 * A new value needs a text group in template(), which looks its texts up by slide, and a branch in
 * content(), whose last case takes whatever is neither 'create' nor 'manual'.
 */
type Slide = 'create' | 'manual' | 'generated';

/**
 * The slides shown while no campaign is open. They lead to the editor, or to an identifier that ties messages sent by
 * other means to a campaign. Mounts on construction.
 */
export class ManualCampaignPresenter extends Presenter {
  private type: Slide = 'create';
  private campaignGuid = '';
  /**
   * True from the submit until the answer. It disables the button, so that a second click does not
   * create a second campaign.
   */
  private isCreating = false;

  constructor(root: HTMLElement) {
    super(root, { className: 'ManualCampaign' });
    this.mount();
  }

  protected template(): TemplateResult {
    const { CREATE, FORM, GENERATED } = Locale.ECAMPAIGN.MANUAL;
    const { TITLE, SUB } = { create: CREATE, manual: FORM, generated: GENERATED }[this.type];
    // With tabindex -1 the heading can be focused by showSlide(), yet stays out of the tab order.
    return html`
      <section class="slide" data-slide=${this.type}>
        <h2 tabindex="-1">${TITLE}</h2>
        <p>${SUB}</p>
        ${this.content()}
      </section>`;
  }

  private content(): TemplateResult {
    if (this.type === 'create') return this.choices();
    return this.type === 'manual' ? this.form() : this.identifier();
  }

  private choices(): TemplateResult {
    const { USE_OWN, USE_THIS, GENERATE_BTN, START_BTN } = Locale.ECAMPAIGN.MANUAL.CREATE;
    return html`
      <div class="choices">
        <div class="slide-card">
          <h3 class="icon-apps">${USE_OWN}</h3>
          <button class="btn btn-normal" @click=${() => this.showSlide('manual')}>${GENERATE_BTN}</button>
        </div>
        <div class="slide-card">
          <h3 class="icon-campaign">${USE_THIS}</h3>
          <button class="btn btn-primary" @click=${() => App.setRoute({ action: ModuleAction.Compose })}>${START_BTN}</button>
        </div>
      </div>`;
  }

  private form(): TemplateResult {
    const { NAME_PH, DESC_PH, GENERATE_BTN } = Locale.ECAMPAIGN.MANUAL.FORM;
    // Listening to the form's submit also catches Enter in the name field. Browsers do not submit
    // by Enter while the button is disabled, so that way is blocked during a request too.
    return html`
      <form class="slide-card" @submit=${this.onManualGenerate}>
        <input name="name" autocomplete="off" aria-label=${NAME_PH} placeholder=${NAME_PH}>
        <textarea name="description" rows="4" aria-label=${DESC_PH} placeholder=${DESC_PH}></textarea>
        <button class="btn btn-primary" ?disabled=${this.isCreating}>${GENERATE_BTN}</button>
      </form>`;
  }

  private identifier(): TemplateResult {
    const { METHOD_1, METHOD_2, CP_CLIPBOARD, CP_X_HEADER } = Locale.ECAMPAIGN.MANUAL.GENERATED;
    const guid = this.campaignGuid;
    const header = `x-trackleaf-campaign-id:${guid}`;
    return html`
      <div class="slide-card">
        <p>${METHOD_1}</p>
        <code>"campaignGuid":"${guid}"</code>
        <button class="btn btn-normal" @click=${() => this.copy(`"campaignGuid": "${guid}"`)}>${CP_CLIPBOARD}</button>
      </div>
      <div class="slide-card">
        <p>${METHOD_2}</p>
        <code>${header}</code>
        <button class="btn btn-normal" @click=${() => this.copy(header)}>${CP_X_HEADER}</button>
      </div>`;
  }

  /** The clicked button leaves with its slide, so the heading takes the focus. */
  private showSlide(type: Slide): void {
    this.type = type;
    this.update();
    this.root.querySelector('h2')?.focus();
  }

  private async onManualGenerate(event: SubmitEvent): Promise<void> {
    // Without this the browser would submit the form itself and load a page in place of the app.
    event.preventDefault();
    // FormData finds the fields by their name attributes, so the keys read below must match those
    // in form().
    const form = new FormData(event.target as HTMLFormElement);
    this.isCreating = true;
    this.update();
    const created = await createCampaign({
      name: `${form.get('name')}`,
      description: `${form.get('description')}`,
      mode: 'manual',
    });
    this.isCreating = false;
    // The form slide stays after a refusal. Its fields have no value binding, so an update leaves
    // what the user typed.
    if (created.responseStatus) {
      tellRefusal(created.responseStatus);
      return this.update();
    }
    this.campaignGuid = created.campaignGuid;
    this.showSlide('generated');
  }

  private async copy(text: string): Promise<void> {
    try {
      // The browser may deny access to the clipboard, and the promise then rejects. The slide
      // stays in that case, so the identifier can still be selected by hand.
      await navigator.clipboard.writeText(text);
    } catch {
      // without a text, the alert reports a general error
      vent.pub('alert:event', {});
      return;
    }
    const { CP_TITLE, CP_TEXT } = Locale.ECAMPAIGN.MANUAL.GENERATED;
    // showSlide() moves the focus to the heading. Done after the alert event, it could take the
    // focus away from the alert.
    this.showSlide('create');
    vent.pub('alert:event', { title: CP_TITLE, text: CP_TEXT });
  }
}
