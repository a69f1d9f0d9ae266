import { App } from '#app/App';
import { ResourceView } from '../accounts/ResourceView';
import { ModuleActionBarController } from '../action-bar/ModuleActionBarController';
import { SlideInDashboardView } from '../module-bar/SlideInDashboardView';
import { SmartDashboardView } from '../module-bar/SmartDashboardView';
import { ModuleItemController } from '../routing/ModuleItemController';
import { ModuleListController } from '../routing/ModuleListController';
import { ContentRegionPopupController } from '../selection/ContentRegionPopupController';
import { PopupModulePresenter } from '../windows/PopupModulePresenter';
import { PortalBannerPresenter } from './PortalBannerPresenter';

interface MainPagePart {
  /** Selector of the part's root element. One part is created per match. */
  place: string;
  isShown?(): boolean;
  /** The returned object is destroyed with the page. */
  create(root: HTMLElement): { destroy(): void };
}

/** Single mode has no lists. With `tlOnly` it shows just the tracking sheet, without the item. */
const hasLists = () => !App.singleMode.enabled;
const hasItem = () => !App.singleMode.tlOnly;

/** The order matters: parts are created, and therefore receive route events, in this order. */
export const mainPageParts: readonly MainPagePart[] = [
  { place: '.module-action-bar', isShown: hasLists, create: (root) => new ModuleActionBarController(root) },
  { place: '#moduleListPanel', isShown: hasLists, create: () => new ModuleListController() },
  { place: '.slide-in-dashboard-region', isShown: hasLists, create: (root) => new SlideInDashboardView(root) },
  { place: '.resource-access-view', isShown: hasLists, create: (root) => new ResourceView(root) },
  { place: '.main-dashboard', isShown: hasLists, create: (root) => new SmartDashboardView(root) },
  { place: '#portalBannerContainer', create: (root) => new PortalBannerPresenter(root) },
  { place: '#contentRegion', isShown: hasItem, create: (root) => new ModuleItemController(root) },
  { place: '#contentPopup', isShown: hasLists, create: (root) => new ContentRegionPopupController(root) },
  { place: '#PopupModuleContainer', create: (root) => new PopupModulePresenter(root) },
];
