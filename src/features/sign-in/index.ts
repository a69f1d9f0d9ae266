import { provide } from '#app/App';
import { LoginController } from './LoginController';
import { registerPortalHeader } from './page/portalHeader';
import { RegistrationController } from './steps/RegistrationController';

/** Signs in automatically if possible, otherwise shows the sign-in page. Returns a function that stops the feature. */
export function startSignIn(): () => void {
  registerPortalHeader();
  // created first, because LoginController may publish link events that open a registration page immediately
  const registrationController = new RegistrationController();
  provide({ registrationController });
  const loginController = new LoginController();
  return () => {
    loginController.destroy();
    registrationController.destroy();
  };
}
