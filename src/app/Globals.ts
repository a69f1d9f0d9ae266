import { provide } from './App';
import { Folders, type ModuleLetter, ModuleNames, messageFolders, type RouteRecord } from './routing/route';

/**
 * Values that the whole program shares while it runs. A room adds its own:
 * `declare module './Globals' { interface Globals { mainPage?: HTMLElement } }`
 */
export interface Globals {
  /** Where the user is; nothing before the first route. */
  route: RouteRecord | null;
  /** Where the user was before. */
  lastRoute?: RouteRecord;
  /** The route to open first after sign-in. */
  initRoute?: RouteRecord;
  /** The module that opens when no route is given. */
  DefaultModule: ModuleLetter;
  /** Sample data in place of the service, for developers. */
  MockMode: boolean;
  /** Bytes above which a file is downloaded instead of shown. */
  forceDownloadFileSize: typeof forceDownloadFileSize;
}

declare module './App' {
  interface Application {
    Globals: Globals;
  }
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

/** Forgets where a user was and which labels they had, before the next one comes. */
export function forgetRoute(): void {
  Object.assign(Globals, {
    route: null,
    lastRoute: undefined,
    initRoute: undefined,
    DefaultModule: ModuleNames.Messages,
  });
  Folders[ModuleNames.Messages] = messageFolders();
}

provide({ Globals });
