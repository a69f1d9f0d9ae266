import { getPortalInfo, portalSlice } from '../app/portalInfo';
import { addSlices } from '../app/store';
import { vent } from '../base/bus';
import { PoweredByWidget } from '../view/PoweredByWidget';
import { ready } from '../view/ready';
import './events';

// empty lists have a place for it too
ready('poweredbywidget, .in-place > #poweredByContainer', (element) => {
  const widget = new PoweredByWidget(element);
  return () => widget.destroy();
});

/**
 * Opens the main page whenever somebody has signed in: the sign-in publishes "launch:main:page:controller". Everything
 * behind it is loaded only then. Returns the end of it.
 */
export function startShell(): () => void {
  const shell = {};
  addSlices({ portal: portalSlice });
  vent.on('set:public:settings:permission', getPortalInfo, shell);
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
