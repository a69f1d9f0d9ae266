import { App } from '../app/App';
import { LoginView } from './LoginView';

/** Decides who uses the page: signs them in or shows the form. Returns the end of it. */
export function startSignIn(): () => void {
  const view = new LoginView(document.getElementById('secmsg')!, { portal: App.Discovery.discoveryData });
  view.mount();
  return () => view.destroy();
}
