import { html, type TemplateResult } from 'lit-html';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { ResponseStatus } from '#service/transport/answer';
import { sidePanel } from '../page/sidePanel';
import { reasonOf } from '../reasonOf';
import { consoleSession } from '../session/consoleSession';
import { StepPage } from './StepPage';
import { stepFrame } from './stepFrame';

/** Where partners and resellers sign in to the administrator's console. */
export class ConsoleSignInPage extends StepPage {
  /** The session of an earlier visit is tried first. */
  private isTrying = true;
  private problem = '';

  protected override onMount(): void {
    consoleSession.resume(() => {
      this.isTrying = false;
      this.update();
      this.focusFirst();
    });
  }

  protected template(): TemplateResult {
    const note = html`<p class="login-description">${Locale.Login.NOTE_DETAIL}</p>`;
    const loader = html`<div class="AjaxLoaderView" role="status"></div>`;
    return stepFrame(this.isTrying ? loader : this.form(), sidePanel(note));
  }

  private form(): TemplateResult {
    const texts = Locale.ACX.Login;
    const { problem } = this;
    return html`
      <form novalidate @submit=${this.onSubmit}>
        <h1>${texts.TITLE}</h1>
        <div class="field">
          <label for="formUsername">${texts.USERNAME}</label>
          <input id="formUsername" name="username" type="email" autocomplete="username" autocapitalize="none" @keydown=${goOn}>
        </div>
        <div class="field">
          <label for="formPassword">${texts.PASSWORD}</label>
          <input id="formPassword" name="password" type="password" autocomplete="current-password">
        </div>
        <p class="error icon-caution ${problem ? '' : 'hide'}" role="alert">${problem}</p>
        <button class="btn btn-primary" ?disabled=${this.isSending}>${texts.SUBMIT}</button>
      </form>
      <p><button class="btn-link" @click=${leave}>${texts.BACK_TO_LOGIN}</button></p>`;
  }

  private readonly onSubmit = (event: Event) => {
    event.preventDefault();
    const typed = new FormData(event.target as HTMLFormElement);
    const [username, password] = [`${typed.get('username')}`, `${typed.get('password')}`];
    const { INPUT_TITLE, CANNOT_EMPTY } = Locale.Contact;
    if (!username || !password) return vent.pub('alert:event', { title: INPUT_TITLE, text: CANNOT_EMPTY });
    this.isSending = true;
    this.update();
    consoleSession.signIn({ username, password }, (reason) => {
      this.isSending = false;
      this.problem = reason ? problemOf(reason) : '';
      this.update();
    });
  };
}

const problemOf = (status: ResponseStatus) =>
  ['907', '800'].includes(`${status.errorCode}`) ? Locale.ACX.Login.INVALID : reasonOf(status);

/** Enter leads from the name to the password. */
function goOn(event: KeyboardEvent): void {
  if (event.key !== 'Enter') return;
  event.preventDefault();
  (event.target as HTMLInputElement).form?.querySelector<HTMLInputElement>('[type=password]')?.focus();
}

/** The page's address asks for the console. Whoever signs in to the portal instead shall not end up there. */
function leave(): void {
  history.replaceState(history.state, '', location.pathname + location.search);
  vent.pub('return:to:login');
}
