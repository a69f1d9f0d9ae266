import { ModuleAction, ModuleNames } from '#app/routing/route';
import { registerModule } from '#view/modules';

const loadMailPage = async () => (await import('./reading/MailPage')).MailPage;

/** Registers the screens of the connected Microsoft and Google accounts. */
export function startMailbox(): () => void {
  for (const module of [ModuleNames.Outlook, ModuleNames.Google])
    registerModule(module, {
      list: async () => (await import('./mail/MailListController')).MailListController,
      items: { [ModuleAction.View]: loadMailPage, [ModuleAction.ViewDocument]: loadMailPage },
    });
  return () => {};
}
