import { html, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { StringUtils } from '#base/StringUtils';
import { Locale } from '#locale/Locale';
import type { ResponseStatus } from '#service/transport/answer';
import { registration } from '#service/user/registration';
import { reportUse } from '../analytics';
import { reasonOf } from '../reasonOf';
import { backToLogin } from './backToLogin';
import { StepPage } from './StepPage';
import { stepFrame } from './stepFrame';

/** The page where visitors request an invitation email for themselves. */
export class InvitationPage extends StepPage {
  private isInvited = false;
  private problem = '';

  protected override onMount(): void {
    super.onMount();
    reportUse({ type: 'pageview' });
  }

  protected template(): TemplateResult {
    return stepFrame(this.isInvited ? nextSteps() : this.form());
  }

  private form(): TemplateResult {
    const texts = Locale.Login.INVITATION.INVITE;
    const { problem } = this;
    return html`
      <form novalidate @submit=${this.onSubmit}>
        <h1>${texts.TITLE}</h1>
        <p>${texts.NOTE}</p>
        <ul class="ticked">
          ${[texts.TAG1, texts.TAG2, texts.TAG3, texts.TAG4].map((text) => html`<li class="icon-check">${text}</li>`)}
        </ul>
        <div class="field">
          <label for="invitation_email">${texts.INPUT_TITLE}</label>
          <input id="invitation_email" name="emailAddress" type="email" autocomplete="email" autocapitalize="none"
            placeholder=${texts.INPUT_HINT} aria-invalid=${problem !== ''} aria-describedby="invitation_problem">
          <p id="invitation_problem" class="error icon-caution ${problem ? '' : 'hide'}" role="alert">${problem}</p>
        </div>
        <button class="btn btn-primary" ?disabled=${this.isSending}>${texts.INVITE_BUTTON}</button>
        <p class="hint">${texts.INVITE_HELP}</p>
      </form>`;
  }

  private readonly onSubmit = (event: Event) => {
    event.preventDefault();
    const emailAddress = `${new FormData(event.target as HTMLFormElement).get('emailAddress')}`;
    const { EMAIL_REQUIRED, EMAIL_INVALID } = Locale.Account;
    this.problem = !emailAddress ? EMAIL_REQUIRED : StringUtils.isEmail(emailAddress) ? '' : EMAIL_INVALID;
    this.update();
    if (this.problem) return;
    reportUse({ type: 'event', category: 'Self-Invite', action: 'send', label: App.getPref().penName });
    registration.inviteServiceUser(
      emailAddress,
      this.whenAnswered(({ responseStatus }) => {
        if (responseStatus) return showError(responseStatus);
        this.isInvited = true;
        this.update();
        this.focusFirst();
      }),
    );
  };
}

function nextSteps(): TemplateResult {
  const texts = Locale.Login.INVITATION.SUBMIT;
  return html`
    <section>
      <h1>${texts.TITLE}</h1>
      <ul class="ticked">
        ${[texts.TAG1, texts.TAG2, texts.TAG3].map((text) => html`<li class="icon-check">${text}</li>`)}
      </ul>
      <button class="btn btn-primary" @click=${backToLogin}>${texts.CHECK_BUTTON}</button>
      <p class="hint">${texts.CHECK_HELP}</p>
    </section>`;
}

function showError(status: ResponseStatus): void {
  const { ERROR, ERROR_MESSAGE_REGISTERED } = Locale.Login.INVITATION;
  const isRegistered = `${status.errorCode}` === '800';
  vent.pub('alert:event', { title: ERROR, text: isRegistered ? ERROR_MESSAGE_REGISTERED : reasonOf(status) });
}
