import { html, nothing, type TemplateResult } from 'lit-html';
import { ref } from 'lit-html/directives/ref.js';
import { App } from '#app/App';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import { tooltipFactory } from '#view/tooltips/tooltipFactory';
import type { Authenticator } from './LoginState';

interface MethodSelector {
  /** The sign-in methods available for the address. */
  methods: readonly Authenticator[];
  /** The method currently shown on the form. */
  chosen: Authenticator | undefined;
  /** Redirects to an external provider. */
  leaveFor(method: Authenticator): void;
  /** Shows another method on the form. */
  switchTo(method: Authenticator): void;
}

/** Icons of the known external providers, which are listed first and in this order. */
const icons = new Map([
  ['microsoft', 'icon-microsoft'],
  ['google', 'icon-gsuite'],
  ['facebook', 'icon-people'],
]);
const rankOf = ({ id }: Authenticator) => (icons.has(id) ? [...icons.keys()].indexOf(id) : icons.size);

const help = () => fill(Locale.Login.USER_AUTH.SELECTOR_HELP, { '%portal%': App.getPref().penName });

function addHelpTooltip(icon?: Element): void {
  const content = () => html`${help()}`;
  if (icon) tooltipFactory.create(icon as HTMLElement, { content, theme: 'login-tooltips', maxWidth: 300 });
}

/** The menu of sign-in methods, for an address that has several. */
export function methodSelector({ methods, chosen, leaveFor, switchTo }: MethodSelector): TemplateResult {
  const { METHOD, CHOICE, LOGIN } = Locale.Login.USER_AUTH;
  const { penImage } = App.getPref();

  const row = (method: Authenticator) => {
    const { id, name } = method;
    const isOwn = id === 'local';
    const icon = icons.get(id) ?? (isOwn && penImage ? '' : 'icon-globe');
    const onClick = () => {
      if (icons.has(id)) leaveFor(method);
      else if (id !== chosen?.id) switchTo(method);
    };
    return html`
      <li>
        <button type="button" class=${icon} aria-current=${id === chosen?.id || nothing} @click=${onClick}>
          ${isOwn && penImage ? html`<img src=${penImage} width="42" height="42" alt="">` : nothing}
          ${isOwn ? LOGIN : name}
        </button>
      </li>`;
  };

  return html`
    <div class="method-selector">
      <div class="dropdown-button">
        <button type="button" class="btn btn-text" aria-expanded="false">${CHOICE}</button>
        <ul class="dropdown up">
          <li class="icon-lock">${METHOD}</li>
          ${methods.toSorted((a, b) => rankOf(a) - rankOf(b)).map(row)}
        </ul>
      </div>
      <button type="button" class="info-icon icon-info-circled" aria-label=${help()} ${ref(addHelpTooltip)}></button>
    </div>`;
}
