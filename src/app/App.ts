import { type Bus, vent } from '#base/bus';
import { Version } from './settings';

/**
 * The global application object. Each member is declared and registered (with `provide`) by the file that owns it:
 * `declare module './App' { interface Application { printController: PrintController } }`
 */
export interface Application {
  /** The application's event bus. */
  readonly vent: Bus;
  /** The client's version string. */
  core: string;
}

export const App = { vent, core: Version.VERSION } as Application;

/** Adds members to the application object; getters stay getters. */
export function provide(members: Partial<Application>): void {
  Object.defineProperties(App, Object.getOwnPropertyDescriptors(members));
}
