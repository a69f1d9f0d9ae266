import { App, provide } from '#app/App';
import { followSignOut, provideDiscovery } from './portal/Discovery';
import { ServiceAPI } from './portal/ServiceAPI';
import { ServiceService } from './portal/ServiceService';
import { UserSession } from './session/UserSession';
import { followUser } from './transport/repetitions';
import { startUserSettings } from './user/userSettings';

/**
 * Starts the part of the service layer that the sign-in page needs; `bindEvent` adds the other operations after
 * sign-in. Returns a function that stops it.
 */
export function startService(): () => void {
  provide({ ProductType: 0, password: false, reauthToken: false });
  provideDiscovery();
  const stopSignOut = followSignOut();
  const stopUserSettings = startUserSettings();
  const stopFollowing = followUser();
  if (!App.Globals.MockMode) {
    ServiceAPI.bind();
    ServiceService.bind();
  }
  const session = new UserSession();
  return () => {
    session.destroy();
    ServiceService.unbind();
    ServiceAPI.unbind();
    stopSignOut();
    stopUserSettings();
    stopFollowing();
  };
}
