import { html } from 'lit-html';
import { createRef, type Ref, ref } from 'lit-html/directives/ref.js';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { nothingTyped } from '#widgets/files/askFilePassword';
import { askTwice } from '#widgets/passwords/askTwice';
import { askMessagePassword } from '../draft/askMessagePassword';
import type { DOZCompose } from '../draft/DOZCompose';
import type { Draft } from '../draft/Draft';

type PasswordSource = 'none' | 'known' | 'accountPassword' | 'newPin' | 'existingPin';

/** A reply or forward, also a reopened one, keeps its parent's protection; any other message sets its own. */
export function passwordSource(
  fyeoType: string,
  { fyeoPassword, parentGuid }: Pick<Draft, 'fyeoPassword' | 'parentGuid'>,
): PasswordSource {
  const type = fyeoType.toLowerCase();
  if (type !== 'disabled' && fyeoPassword) return 'known';
  if (type === 'uniquepassword') return parentGuid ? 'existingPin' : 'newPin';
  return type === 'accountpassword' && parentGuid ? 'accountPassword' : 'none';
}

/** Resolves with the message's password, which is empty if it needs none, or with nothing if the user gives up. */
export async function passwordToSend({ draft, options }: DOZCompose): Promise<string | undefined> {
  const source = passwordSource(options.fyeoType, draft);
  if (source === 'none') return '';
  if (source === 'known') return draft.fyeoPassword;
  if (source === 'accountPassword') return getAccountPassword();
  const pin = await (source === 'newPin' ? setPassword() : onUniquePasswordRequire());
  // unlike the account password, a PIN is kept for the next attempt
  if (pin) draft.fyeoPassword = pin;
  return pin;
}

async function getAccountPassword(): Promise<string | undefined> {
  const password = await askMessagePassword(false, { hideCloseIcon: true });
  if (password === '') vent.pub('alert:event', { ...nothingTyped(false), hideCloseIcon: true });
  return password || undefined;
}

async function onUniquePasswordRequire(): Promise<string | undefined> {
  const pin = await askMessagePassword(true);
  if (pin !== '') return pin;
  await new Promise<void>((callback) =>
    vent.pub('alert:event', { ...nothingTyped(true), hideCloseIcon: true, callback }),
  );
  return onUniquePasswordRequire();
}

function setPassword(): Promise<string | undefined> {
  const { TITLE, TEXT, CONFIRM, CANCEL, PASSWORD_BLANK, ALERT } = Locale.ViewCompose.FYEO;
  const description = createRef<HTMLElement>();
  const first = createRef<HTMLInputElement>();
  const second = createRef<HTMLInputElement>();
  const input = (element: Ref, id: string, label: string) => html`
    <input id=${id} type="password" autocomplete="new-password" placeholder=${label} aria-label=${label} ${ref(element)}>`;
  const fields = html`
    <div class="field">
      <p aria-live="assertive" .textContent=${TEXT} ${ref(description)}></p>
      ${input(first, 'error-fyeo-pass', Locale.View.UNIQUE_PASSWORD)}
      ${input(second, 'error-fyeo-passrepeat', Locale.View.CONFIRM_PASSWORD)}
    </div>`;

  return askTwice({ title: TITLE, confirmText: CONFIRM, cancelText: CANCEL }, fields, () => {
    const [pin, repeated] = [first.value?.value, second.value?.value];
    if (pin && pin === repeated) return pin;
    description.value?.replaceChildren(pin && repeated ? ALERT : PASSWORD_BLANK);
    description.value?.classList.add('error', 'icon-caution');
    return undefined;
  });
}
