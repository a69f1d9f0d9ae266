import type { ModuleAction, ModuleLetter, RouteOptions, RouteRecord } from '#app/routing/route';
import { firstRows } from './afterFirstRows';
import type { PresenterOptions } from './Presenter';

/**
 * The screens that a feature registers with the main page, by module and action code. Each is loaded when a route first
 * needs it:
 *
 *     registerModule(ModuleNames.Messages, {
 *       list: async () => (await import('./MessageListController')).MessageListController,
 *       items: { [ModuleAction.View]: async () => (await import('./MessageView')).MessageView },
 *     });
 */
export interface ModuleScreens {
  /** Fills the list column. */
  list?: Load<ListControllerClass>;
  /** The screens of open items. Several features may add theirs to one module. */
  items?: ItemScreens;
}

type Load<Screen> = () => Promise<Screen>;
type ActionLetter = (typeof ModuleAction)[keyof typeof ModuleAction];

/** By action code, or "*" for any other action. */
type ItemScreens = { [K in ActionLetter | '*']?: Load<ItemScreenClass> };

export interface ListController {
  destroy(): void;
}
export type ListControllerClass = new () => ListController;

export interface ItemOptions extends PresenterOptions {
  /** A snapshot of the route when the screen was created. */
  route: RouteRecord;
  /** Which route segments changed, plus the caller's options. */
  changes: RouteOptions;
}

export interface ItemScreen {
  /** Shows another item of the same module and action. If not implemented, the screen is recreated. */
  reload?(options: ItemOptions): void;
  /** Cleans up, then calls `done`: immediately, or after the user has answered a confirmation. */
  destroy(done?: () => void): void;
}
/**
 * Renders into `root`, which is created and removed with the screen. On navigation to a list, `root` is detached before
 * `destroy` is called, so query `root` rather than the document. A self-mounting `Presenter` satisfies this type.
 */
export type ItemScreenClass = new (root: HTMLElement, options: ItemOptions) => ItemScreen;

/** Shown in the item column while no item is open. Its content depends on the current route. */
export interface HomeScreen {
  show(): void;
  hide(): void;
  destroy(): void;
}
export type HomeScreenClass = new (root: HTMLElement) => HomeScreen;

/** The pages that other features show inside the home screen. The names are also the values of its `data-child`. */
export type HomePageName = 'password-management' | 'help-me-choose' | 'campaign' | 'admin';

/** A component with its own element that lives as long as the main page, such as the upload progress. */
export type PagePartClass = new (root: HTMLElement) => { destroy(): void };

/** A module, or one of its folders with a different list type: "f", "f/od". */
type ModulePlace = ModuleLetter | `${ModuleLetter}/${string}`;

const modules = new Map<string, ModuleScreens>();
const parts = new Map<string, Load<PagePartClass>>();
const homePages = new Map<HomePageName, Load<ItemScreenClass>>();
let home: Load<HomeScreenClass>;

export function registerModule(place: ModulePlace, { list, items }: ModuleScreens): void {
  const known = modules.get(place);
  modules.set(place, { list: list ?? known?.list, items: { ...known?.items, ...items } });
}

/** The home screen loads after the first rows. */
export function registerHome(load: Load<HomeScreenClass>): void {
  home = () => firstRows().then(load);
}

export function registerHomePage(name: HomePageName, load: Load<ItemScreenClass>): void {
  homePages.set(name, load);
}

/** `id` is the id of the part's element in the main page. The part loads after the first rows. */
export function registerPagePart(id: string, load: Load<PagePartClass>): void {
  parts.set(id, load);
}

export const loadHomeScreen = (): Promise<HomeScreenClass> => home();
export const loadHomePage = (name: HomePageName): Promise<ItemScreenClass> => homePages.get(name)!();
export const pageParts = (): ReadonlyMap<string, Load<PagePartClass>> => parts;

export const listFor = ({ module, folder }: RouteRecord): Load<ListControllerClass> | undefined =>
  modules.get(`${module}/${folder}`)?.list ?? modules.get(`${module}`)?.list;

export function itemFor(module: string | null | undefined, kind: string): Load<ItemScreenClass> | undefined {
  const items: Record<string, Load<ItemScreenClass> | undefined> = modules.get(`${module}`)?.items ?? {};
  return Object.hasOwn(items, kind) ? items[kind] : items['*'];
}
