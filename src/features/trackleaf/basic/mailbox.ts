import { App } from '#app/App';
import { ModuleNames } from '#app/routing/route';
import { Locale } from '#locale/Locale';
import type { Draft } from '../draft/Draft';

export function mailboxOfRoute(): Draft['mailbox'] {
  const module = App.Globals.route?.module;
  if (module === ModuleNames.Outlook) return 'outlook';
  return module === ModuleNames.Google ? 'google' : undefined;
}

/** The pane's class, the texts and the icon of unencrypted mail in a mailbox. */
export function mailboxLook(mailbox: Draft['mailbox']): { mark: string; type: string; method: string; icon: string } {
  const { MS, GMAIL, NORMAL, NORMAL_EMAIL } = Locale.Trackleaf.BASIC_EMAIL_INFO_COMPOSE_TYPE;
  if (mailbox === 'outlook') return { mark: 'ms-basic', type: MS, method: MS, icon: 'icon-app-outlook' };
  if (mailbox === 'google') return { mark: 'gmail-basic', type: GMAIL, method: GMAIL, icon: 'icon-app-gsuite' };
  return { mark: 'basic', type: NORMAL, method: NORMAL_EMAIL, icon: 'icon-secure-email' };
}
