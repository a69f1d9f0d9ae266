import { html, type TemplateResult } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { App } from '#app/App';
import { pageUrl } from '#app/launch/pageUrl';
import { QueryString } from '#app/launch/QueryString';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { ResponseStatus } from '#service/transport/answer';
import { registration } from '#service/user/registration';
import { reasonOf } from '../reasonOf';
import { signUpNotices } from '../sign-up/signUpNotices';
import { backToLogin, leaveRefusedLink } from './backToLogin';
import { StepPage } from './StepPage';
import { stepFrame } from './stepFrame';
import type { StepPageOptions } from './stepPages';

/** Activation codes are GUIDs. Dashes are optional, because a mail client may drop them. */
const isCode = (text: string) => /^[\da-f]{8}-?[\da-f]{4}-?[1-5][\da-f]{3}-?[89ab][\da-f]{3}-?[\da-f]{12}$/i.test(text);

/** Without an answer from the service, a code may still be good. */
const isAnswered = ({ errorCode }: ResponseStatus) => typeof errorCode === 'string';

const showError = (text: string) =>
  vent.pub('alert:event', { title: Locale.Registration.Confirmation.ERROR_TITLE, text, hideCloseIcon: true });

/** The page for entering the emailed activation code, or having it resent. */
export class ConfirmationPage extends StepPage<StepPageOptions['confirmation']> {
  private code = this.options.registrationCode ?? '';

  constructor(root: HTMLElement, options: StepPageOptions['confirmation']) {
    super(root, options);
    vent.on('resend:registration:click', this.sendAgain, this);
  }

  protected template(): TemplateResult {
    const texts = Locale.Registration.Confirmation;
    const onInput = ({ target }: Event) => {
      this.code = (target as HTMLInputElement).value;
    };
    return stepFrame(html`
      <form novalidate @submit=${this.onSubmit}>
        <h1 class="sentence">${texts.CONFIRM_TITLE}</h1>
        <p>${texts.REGISTRATION_CODE_TITLE}</p>
        <strong id="emailAddress">${this.options.emailAddress}</strong>
        <div class="field">
          <label for="confirmCode">${texts.CODE_PLACE_HOLDER}</label>
          <input id="confirmCode" autocomplete="one-time-code" autocapitalize="none" .value=${live(this.code)} @input=${onInput}>
        </div>
        <button class="btn btn-primary" ?disabled=${this.isSending}>${texts.COMPLETE_REGISTRATION}</button>
      </form>
      <nav class="toolbar">
        <button class="btn btn-text" @click=${backToLogin}>${texts.BACK_TO_LOGIN}</button>
        <button class="btn btn-text" ?disabled=${this.isSending} @click=${this.sendAgain}>${texts.SEND_EMAIL_AGAIN}</button>
      </nav>`);
  }

  private readonly onSubmit = (event: Event) => {
    event.preventDefault();
    this.refuseWrongCode();
    if (!this.code) return;
    registration.confirmRegistration(
      this.code,
      this.whenAnswered((answer) => {
        const { responseStatus } = answer;
        if (!responseStatus) return this.onConfirmed(answer.sessionToken);
        if (isAnswered(responseStatus)) this.empty();
        this.tell(responseStatus);
      }),
    );
  };

  /** A code can be typed again where the page shows the address. Otherwise it came from a link, which is no longer good. */
  private tell(refusal: ResponseStatus): void {
    if (this.options.emailAddress || !isAnswered(refusal)) showError(reasonOf(refusal));
    else leaveRefusedLink(refusal);
  }

  private async onConfirmed(sessionToken: string | undefined): Promise<void> {
    const texts = Locale.Registration.Confirmation;
    // if the field was cleared during the request, use the wording that does not mention a code
    const [title, message] = this.code
      ? [texts.ACTIVATION_SUCCESS_TITLE, texts.ACTIVATION_SUCCESS_MESSAGE]
      : [texts.CONFIRM_SUCCESS_TITLE, texts.CONFIRM_SUCCESS_MESSAGE];
    if (!sessionToken || !App.getPref().loggedIn) return signUpNotices.registered(title, message, sessionToken);
    await signUpNotices.done(title, message);
    // Anybody may have sent the link. The next start keeps such a session from the tabs of a user who is there.
    QueryString.hideLinks();
    const query = new URLSearchParams({ t: sessionToken });
    location.replace(pageUrl(`?${query}${location.search.replace('?', '&')}${location.hash}`));
  }

  private readonly sendAgain = () => {
    const isTyped = this.code !== '';
    if (isTyped) this.refuseWrongCode();
    const { emailAddress: storedAddress, loggedIn } = App.getPref();
    // The stored address may be that of a user who is signed in on another tab. The code alone is enough.
    const emailAddress = this.options.emailAddress || (this.code && loggedIn ? undefined : storedAddress);
    if (this.isSending) return;
    if (!this.code && !emailAddress) {
      if (!isTyped) this.refuseWrongCode();
      return;
    }
    registration.resendRegistration(
      this.code,
      emailAddress,
      this.whenAnswered(({ responseStatus }) => {
        const { SEND_EMAIL_AGAIN_TITLE, SEND_EMAIL_AGAIN_MESSAGE } = Locale.Registration.Confirmation;
        if (responseStatus) this.tell(responseStatus);
        else signUpNotices.done(SEND_EMAIL_AGAIN_TITLE, SEND_EMAIL_AGAIN_MESSAGE);
      }),
    );
  };

  private refuseWrongCode(): void {
    const { ERROR_EMPTY_CODE, ERROR_INCORRECT_FORMAT_CODE } = Locale.Registration.Confirmation;
    if (isCode(this.code)) return;
    showError(this.code ? ERROR_INCORRECT_FORMAT_CODE : ERROR_EMPTY_CODE);
    this.empty();
  }

  private empty(): void {
    this.code = '';
    this.update();
  }
}
