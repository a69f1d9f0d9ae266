import { ModuleNames } from '#app/routing/route';
import { registerHomePage, registerModule } from '#view/modules';
import { AppDataController } from './AppDataController';

/** Starts the Settings and Apps modules, and answers the requests for fixed lists. Returns a function that stops it. */
export function startAccount(): () => void {
  registerModule(ModuleNames.Settings, {
    list: async () => (await import('./settings/list/SettingsListController')).SettingsListController,
    items: { '*': async () => (await import('./settings/SettingsItemController')).SettingsItemController },
  });
  registerHomePage(
    'password-management',
    async () => (await import('./settings/password/PasswordManagement')).PasswordManagement,
  );

  const loadAppsPage = async () => (await import('./apps/AppsController')).AppsController;
  registerModule(ModuleNames.Apps, {
    list: async () => (await import('./apps/AppsListController')).AppsListController,
    items: { '*': loadAppsPage },
  });
  registerHomePage('help-me-choose', loadAppsPage);

  const appData = new AppDataController();
  return () => appData.destroy();
}
