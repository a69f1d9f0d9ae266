import { vent } from '#base/bus';
import { uncapitalized } from '#model/messages/ComposeOptions';
import { tellUnloaded } from '#view/onRefusal';
import type { SaveOptions } from '#widgets/drafts/SaveMessageRequest';
import { nothingTyped } from '#widgets/files/askFilePassword';
import { askMessagePassword, requireMessagePassword } from '#widgets/passwords/askMessagePassword';
import type { DOZCompose } from '../draft/DOZCompose';
import type { Draft } from '../draft/Draft';

type PasswordSource = 'none' | 'known' | 'accountPassword' | 'newPin' | 'existingPin';

/** A reply or forward, also a reopened one, keeps its parent's protection; any other message sets its own. */
export function passwordSource(
  fyeoType: SaveOptions['fyeoType'],
  { fyeoPassword, parentGuid }: Pick<Draft, 'fyeoPassword' | 'parentGuid'>,
): PasswordSource {
  const type = uncapitalized(fyeoType);
  if (type !== 'disabled' && fyeoPassword) return 'known';
  if (type === 'uniquePassword') return parentGuid ? 'existingPin' : 'newPin';
  return type === 'accountPassword' && parentGuid ? 'accountPassword' : 'none';
}

/** Resolves with the message's password, which is empty if it needs none, or with nothing if the user gives up. */
export async function passwordToSend({ draft, options }: DOZCompose): Promise<string | undefined> {
  const source = passwordSource(options.fyeoType, draft);
  if (source === 'none') return '';
  if (source === 'known') return draft.fyeoPassword;
  if (source === 'accountPassword') return getAccountPassword();
  const pin = await (source === 'newPin' ? setPassword() : requireMessagePassword(true));
  // unlike the account password, a PIN is kept for the next attempt
  if (pin) draft.fyeoPassword = pin;
  return pin;
}

async function getAccountPassword(): Promise<string | undefined> {
  const password = await askMessagePassword(false, { hideCloseIcon: true });
  if (password === '') vent.pub('alert:event', { ...nothingTyped(false), hideCloseIcon: true });
  return password || undefined;
}

async function setPassword(): Promise<string | undefined> {
  const form = await import('./askNewPin').catch(tellUnloaded);
  return form?.askNewPin();
}
