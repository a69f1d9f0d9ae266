import { router } from '../app/router';
import { vent } from '../base/bus';
import { AdaptiveController } from './AdaptiveController';
import './events';
import { LabelController } from './LabelController';
import type { MainPageController } from './MainPageController';
import { RouteController } from './RouteController';
import { UIFrameworkController } from './UIFrameworkController';
import { View } from './View';

/**
 * Makes what lives as long as the program, before anybody signs in. The main page comes with the event
 * "launch:main:page:controller", which the sign-in publishes, and opens the route of the page's address.
 */
export function startShell(): void {
  new UIFrameworkController();
  new AdaptiveController();
  new RouteController(new LabelController());
  View.initBinding();
  vent.on('launch:main:page:controller', launchMainPage);
  vent.on('mainpage:rendered', openFirstRoute);
}

let page: MainPageController | undefined;
let isRouterStarted = false;

/** The page's address tells the first route. A main page that comes later begins with a list. */
function openFirstRoute(): void {
  if (isRouterStarted) vent.pub('app:clean:route');
  else router.start();
  isRouterStarted = true;
}

async function launchMainPage(): Promise<void> {
  const { MainPageController } = await import('./MainPageController');
  page?.destroy();
  page = new MainPageController(document.getElementById('secmsg')!);
}
