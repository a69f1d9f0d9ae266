import { provide } from '#app/App';
import { LoginController } from './LoginController';
import { RegistrationController } from './steps/RegistrationController';

/** Signs in whoever can be, and shows everybody else the sign-in page. Returns the end of it. */
export function startSignIn(): () => void {
  // the links that the sign-in announces at once may ask for a page of the registration
  const registrationController = new RegistrationController();
  provide({ registrationController });
  const loginController = new LoginController();
  return () => {
    loginController.destroy();
    registrationController.destroy();
  };
}
