import { provide } from '#app/App';
import { ModuleNames } from '#app/routing/route';
import { registerModule } from '#view/modules';
import { UserContactsController } from './UserContactsController';

/** Starts the contacts cache and registers the People list. Returns a function that stops the cache. */
export function startContacts(): () => void {
  registerModule(ModuleNames.Contacts, {
    list: async () => (await import('./people/ContactListController')).ContactListController,
  });
  const cache = new UserContactsController();
  provide({ userContactsController: cache, UserContactsController: cache });
  return () => {
    cache.destroy();
    provide({ userContactsController: undefined, UserContactsController: undefined });
  };
}
