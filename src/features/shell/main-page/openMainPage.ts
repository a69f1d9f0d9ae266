import { provide } from '#app/App';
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
/** Created on the first sign-in and reused by later main pages. */
let controllers: Controller[] = [];

/** Replaces the window's content with a new main page and opens a route. */
export function openMainPage(): void {
  const isFirst = controllers.length === 0;
  if (isFirst) controllers = createControllers();
  page?.destroy();
  page = new MainPageController(document.getElementById('secmsg')!);
  // the first page takes its route from the URL; after a later sign-in, start at the list
  if (isFirst) router.start();
  else vent.pub('app:clean:route');
}

export function closeMainPage(): void {
  page?.destroy();
  page = undefined;
  for (const controller of controllers.splice(0)) controller.destroy();
}

function createControllers(): Controller[] {
  provide({ router, View });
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
