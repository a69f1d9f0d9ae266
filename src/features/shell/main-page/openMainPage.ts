import { router } from '#app/routing/router';
import { addSlices } from '#app/store';
import { vent } from '#base/bus';
import { currentListSlice } from '#list/rows/currentList';
import '../../../view/styles/mainPage.css';
import { foldersSlice } from '../folders/folders';
import { LabelController } from '../folders/LabelController';
import { RouteController } from '../routing/RouteController';
import { ModalMenuController } from '../windows/ModalMenuController';
import { AdaptiveController } from './AdaptiveController';
import { MainPageController } from './MainPageController';
import { UIFrameworkController } from './UIFrameworkController';
import { View } from './View';

interface Controller {
  destroy(): void;
}

let page: MainPageController | undefined;
/** What outlives a main page, from the first sign-in on. */
let controllers: Controller[] = [];

/** Puts a new main page in the place of whatever the window shows, and opens a route in it. */
export function openMainPage(): void {
  const isFirst = controllers.length === 0;
  if (isFirst) controllers = createControllers();
  page?.destroy();
  page = new MainPageController(document.getElementById('secmsg')!);
  // the page's address tells the first route; a later page begins with a list
  if (isFirst) router.start();
  else vent.pub('app:clean:route');
}

export function closeMainPage(): void {
  page?.destroy();
  page = undefined;
  for (const controller of controllers.splice(0)) controller.destroy();
}

function createControllers(): Controller[] {
  addSlices({ currentList: currentListSlice, folders: foldersSlice });
  const labels = new LabelController();
  View.initBinding();
  return [
    new UIFrameworkController(),
    new AdaptiveController(),
    new ModalMenuController(),
    { destroy: () => vent.destroy(View) },
    labels,
    new RouteController(labels),
  ];
}
