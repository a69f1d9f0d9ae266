import { vent } from '../base/bus';
import './events';

/**
 * Opens the main page whenever somebody has signed in: the sign-in publishes "launch:main:page:controller". Everything
 * behind it is loaded only then. Returns the end of it.
 */
export function startShell(): () => void {
  const shell = {};
  let close: (() => void) | undefined;
  const open = async () => {
    const { openMainPage, closeMainPage } = await import('./openMainPage');
    close = closeMainPage;
    openMainPage();
  };
  vent.on('launch:main:page:controller', open, shell);
  return () => {
    vent.destroy(shell);
    close?.();
  };
}
