import type { ModuleAction, ModuleLetter, RouteOptions, RouteRecord } from '#app/routing/route';
import type { PresenterOptions } from './Presenter';

/**
 * How a feature puts its screens into the main page. The page knows modules and actions by their letters only, and
 * loads what is registered for them when a route first needs it:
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

/** By action. "event" is the meeting that a mail holds, and "*" stands for every action that is not named. */
export type ItemKind = ActionLetter | 'event' | '*';
type ItemScreens = { [K in ItemKind]?: Load<ItemScreenClass> };

export interface ListController {
  destroy(): void;
}
export type ListControllerClass = new () => ListController;

export interface ItemOptions extends PresenterOptions {
  /** The route at its creation: a record that nobody changes any more. */
  route: RouteRecord;
  /** What this route changed, with whatever its caller passed along. */
  changes: RouteOptions;
}

export interface ItemScreen {
  /** Shows another item of the same module and action; without it a new screen is made. */
  reload?(options: ItemOptions): void;
  /** Releases everything, then calls back: at once, or when a question to the user is answered. */
  destroy(done?: () => void): void;
}
/**
 * Draws into `root`, which is the screen's own and goes with it. When the user leaves for a list, `root` is taken out of
 * the page before `destroy` is called: look for fields in it, not in the document. A `Presenter` that mounts itself fits.
 */
export type ItemScreenClass = new (root: HTMLElement, options: ItemOptions) => ItemScreen;

/** What fills the place of the item while none is open. It chooses its content by the current route. */
export interface HomeScreen {
  show(): void;
  hide(): void;
  destroy(): void;
}
export type HomeScreenClass = new (root: HTMLElement) => HomeScreen;

/** Something that is there as long as the main page, in an element of its own: the progress of uploads. */
export type PagePartClass = new (root: HTMLElement) => { destroy(): void };

/** A module, or one of its folders that is a list of another kind: "f", "f/od". */
type ModulePlace = ModuleLetter | `${ModuleLetter}/${string}`;

const modules = new Map<string, ModuleScreens>();
const parts = new Map<string, Load<PagePartClass>>();
let home: Load<HomeScreenClass> | undefined;

export function registerModule(place: ModulePlace, { list, items }: ModuleScreens): void {
  const known = modules.get(place);
  modules.set(place, { list: list ?? known?.list, items: { ...known?.items, ...items } });
}

export function registerHome(load: Load<HomeScreenClass>): void {
  home = load;
}

/** `id` is that of the element in the main page. */
export function registerPagePart(id: string, load: Load<PagePartClass>): void {
  parts.set(id, load);
}

export const homeScreen = (): Load<HomeScreenClass> | undefined => home;
export const pageParts = (): ReadonlyMap<string, Load<PagePartClass>> => parts;

export const listFor = ({ module, folder }: RouteRecord): Load<ListControllerClass> | undefined =>
  modules.get(`${module}/${folder}`)?.list ?? modules.get(`${module}`)?.list;

export function itemFor(module: string | null | undefined, kind: string): Load<ItemScreenClass> | undefined {
  const items: Record<string, Load<ItemScreenClass> | undefined> = modules.get(`${module}`)?.items ?? {};
  return Object.hasOwn(items, kind) ? items[kind] : items['*'];
}
