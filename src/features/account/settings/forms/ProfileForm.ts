/*
 * Edits the user's names and language, with the email address shown but disabled. The base class
 * calls `validate` before a save and `onSaved` after an accepted one, which announces a new name
 * and loads a new language. Single sign-on users cannot edit their names, and the language stays
 * locked while the portal does not permit localization.
 */
import { html, nothing } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { App } from '#app/App';
import { isSSOUser } from '#app/permissions/isSSOUser';
import type { UserSettings } from '#app/portal/portalSettings';
import { vent } from '#base/bus';
import { striptagsFromName } from '#base/html/striptagsFromName';
import { Locale } from '#locale/Locale';
import { languageNames } from '#locale/languageNames';
import { ServiceUser } from '#service/user/ServiceUser';
import type { UserSettingsChange } from '#service/user/userSettingsChange';
import { DOZAccount } from './DOZAccount';

type Profile = { firstName: string; lastName: string; language: string };
type NameField = 'firstName' | 'lastName';

/** Keys that neither open nor change a select. */
const passingKeys = ['Tab', 'Escape', 'Shift', 'Control', 'Alt', 'Meta'];

/**
 * A function and not a constant, so that each rendering and each event sees the current
 * permission.
 */
const mayChooseLanguage = () => App.portalPermissionsManager.isLocalizationEnabled;

export class ProfileForm extends DOZAccount<Profile> {
  protected readonly name = 'profile';

  protected read({ firstName = '', lastName = '', language = '' }: UserSettings): Profile {
    return { firstName, lastName, language };
  }

  protected override validate(): boolean {
    // they cannot fill in a name that their identity provider leaves out
    if (isSSOUser()) return true;
    const { FIRST_NAME_REQUIRED, LAST_NAME_REQUIRED } = Locale.Account;
    // Stops at the first missing name, so there is one alert and one focused field at a time.
    return this.requireName('firstName', FIRST_NAME_REQUIRED) && this.requireName('lastName', LAST_NAME_REQUIRED);
  }

  private requireName(name: NameField, text: string): boolean {
    // Compares what is left after stripping, so a name of which nothing remains counts as missing.
    if (striptagsFromName(this.edited[name]) !== '') return true;
    // the alert returns the focus to this field when it closes
    this.root.querySelector<HTMLElement>(`#${name}`)?.focus();
    vent.pub('alert:event', { title: Locale.Account.CANNOT_SAVE_SETTINGS.TITLE, text });
    return false;
  }

  protected override async onSaved({ firstName, lastName, language }: UserSettingsChange): Promise<void> {
    // The change holds only the fields that were sent, so a save of the language alone announces
    // no name.
    if (firstName || lastName) vent.pub('view:account:module:name:update');
    // The base class awaits this before it looks up the text of its success alert, so the new
    // language is loaded by then. Whoever handles the event must call `loaded`, or the save stays
    // pending.
    if (language) await new Promise<void>((loaded) => vent.pub('load:language', language, loaded));
  }

  protected fields() {
    const { USER_PROFILE, EMAIL_ADDRESS, FIRST_NAME, LAST_NAME, LANGUAGE } = Locale.Account;
    const { language } = this.edited;
    // the label of Spanish begins with a left-to-right mark
    const option = ([code, name]: [string, string]) => html`
      <option value=${code} lang=${code} .selected=${live(code === language)}>${code === 'es' ? '\u200e' : ''}${name}</option>`;
    // If the language is locked, rendering again puts the selection back: `live` compares with
    // what the select really shows, not with the value rendered last.
    const onLanguage = (event: Event) => (mayChooseLanguage() ? this.onInput(event) : this.update());
    // A language without an entry in `languageNames` gets a hidden, empty option. Without it the
    // browser would show the first language as if it were the user's.
    return html`
      <h2>${USER_PROFILE}</h2>
      <div class="field">
        <label for="emailAddress">${EMAIL_ADDRESS}</label>
        <input id="emailAddress" type="email" disabled .value=${ServiceUser.Data.settings?.emailAddress ?? ''}>
      </div>
      ${this.nameField('firstName', FIRST_NAME, 'given-name')} ${this.nameField('lastName', LAST_NAME, 'family-name')}
      <div class="field">
        <label for="language">${LANGUAGE}</label>
        <select id="language" name="language" aria-disabled=${!mayChooseLanguage()}
          @change=${onLanguage} @mousedown=${explainLockedLanguage} @touchend=${explainLockedLanguage}
          @keydown=${(event: KeyboardEvent) => passingKeys.includes(event.key) || explainLockedLanguage(event)}>
          ${Object.hasOwn(languageNames, language) ? nothing : html`<option value="" selected hidden></option>`}
          ${Object.entries(languageNames).map(option)}
        </select>
      </div>`;
  }

  private nameField(name: NameField, label: string, autocomplete: string) {
    // The field's name serves twice: as the id by which `requireName` finds the input, and as the
    // name under which `onInput` stores the value.
    return html`
      <div class="field">
        <label for=${name}>${label}</label>
        <input id=${name} name=${name} class="name-field" autocomplete=${autocomplete} ?disabled=${isSSOUser()}
          .value=${live(this.edited[name])} @input=${this.onInput} @keydown=${blockAngleBrackets}>
      </div>`;
  }
}

function blockAngleBrackets(event: KeyboardEvent): void {
  // Cancelling the keydown keeps the character from being entered at all.
  if (event.key === '<' || event.key === '>') event.preventDefault();
}

function explainLockedLanguage(event: Event): void {
  if (mayChooseLanguage()) return;
  // Keeps the select from opening or changing. A touchend can be impossible to cancel, for example
  // during scrolling, hence the check.
  if (event.cancelable) event.preventDefault();
  const { TITLE, DISABLE_CONTENT } = Locale.Account.MULTI_LANGUAGE;
  vent.pub('alert:event', { title: TITLE, text: DISABLE_CONTENT });
}
