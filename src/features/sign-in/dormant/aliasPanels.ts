import { html, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';

/** The two alias forms of a login page. They start hidden; the owner of `DOZLogin` shows and handles them. */
export function aliasPanels(): TemplateResult {
  const { EXIST_ALIAS, ADD_ALIAS } = Locale.Login;
  return html`
    <section class="exist-alias hide">
      <h1>${EXIST_ALIAS.TITLE}</h1>
      <p>${EXIST_ALIAS.DESCRIPTION}</p>
      <p>${EXIST_ALIAS.MASTER} <output name="master"></output></p>
      <p>${EXIST_ALIAS.EMAIL} <output name="alias"></output></p>
      ${field('existAlias_password', 'password', EXIST_ALIAS.PASSWORD, EXIST_ALIAS.HINT)}
      <button type="button" name="confirm" class="btn btn-primary">${EXIST_ALIAS.CONFIRM}</button>
      <button type="button" name="cancel" class="btn btn-text">${EXIST_ALIAS.CANCEL}</button>
    </section>
    <section class="add-alias hide">
      <h1>${ADD_ALIAS.TITLE}</h1>
      <p>${ADD_ALIAS.MASTER} <output name="master"></output></p>
      ${field('addAlias_email', 'email', ADD_ALIAS.EMAIL, ADD_ALIAS.HINT)}
      <button type="button" name="confirm" class="btn btn-primary">${ADD_ALIAS.CONFIRM}</button>
    </section>`;
}

const field = (id: string, type: string, label: string, hint: string) => html`
  <div class="field">
    <label for=${id}>${label}</label>
    <input id=${id} type=${type} placeholder=${hint}>
  </div>`;
