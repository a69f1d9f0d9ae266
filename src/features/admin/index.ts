import { App } from '#app/App';
import { ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { registerHomePage, registerModule } from '#view/modules';
import type { Section } from './add-users/AdminAddUsers';

declare module '#app/App' {
  interface Application {
    /** The guid of the administrator role, once it has been looked up. */
    adminRoleGuid?: string;
    /** What has been typed into "Add Users". It stays there while another page is open. */
    addUsersSections?: Section[];
  }
}

/** Registers the Admin module's list and its pages on the home screen. Returns a function that stops the feature. */
export function startAdmin(): () => void {
  registerModule(ModuleNames.Admin, {
    list: async () => (await import('./list/PortalAdminListController')).PortalAdminListController,
  });
  registerHomePage('admin', async () => (await import('./AdminPages')).AdminPages);
  vent.on('session:end', forgetSession);
  return () => vent.off('session:end', forgetSession);
}

function forgetSession(): void {
  App.adminRoleGuid = undefined;
  App.addUsersSections = undefined;
}
