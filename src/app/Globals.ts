import { Folders, type ModuleLetter, ModuleNames, messageFolders, type RouteRecord } from './routing/route';

/**
 * Shared runtime state. A feature adds its own fields:
 * `declare module './Globals' { interface Globals { mainPage?: HTMLElement } }`
 */
export interface Globals {
  /** The current route; null before the first navigation. */
  route: RouteRecord | null;
  lastRoute?: RouteRecord;
  /** The route to open first after sign-in. */
  initRoute?: RouteRecord;
  /** The module that opens when no route is given. */
  DefaultModule: ModuleLetter;
  /** Development only: use sample data instead of the service. */
  MockMode: boolean;
  /** Bytes above which a file is downloaded instead of shown. */
  forceDownloadFileSize: typeof forceDownloadFileSize;
}

const forceDownloadFileSize = {
  pdf: 15_728_505,
  iOS: 6_291_402,
  Android: 10_485_670,
  FF: 20_971_340,
  IE: 20_971_340,
};

export const Globals: Globals = {
  route: null,
  DefaultModule: ModuleNames.Messages,
  MockMode: false,
  forceDownloadFileSize,
};

/** Resets the route state and the label folders, so that the next user does not inherit them. */
export function forgetRoute(): void {
  Object.assign(Globals, {
    route: null,
    lastRoute: undefined,
    initRoute: undefined,
    DefaultModule: ModuleNames.Messages,
  });
  Folders[ModuleNames.Messages] = messageFolders();
}
