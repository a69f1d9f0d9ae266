import { ModuleNames } from '#app/routing/route';
import { registerHomePage, registerModule } from '#view/modules';

/** Registers the screens of the Settings module. Returns a function that stops the feature. */
export function startAccount(): () => void {
  registerModule(ModuleNames.Settings, {
    items: { '*': async () => (await import('./settings/SettingsItemController')).SettingsItemController },
  });
  registerHomePage(
    'password-management',
    async () => (await import('./settings/password/PasswordManagement')).PasswordManagement,
  );
  return () => {};
}
