import { type Bus, vent } from '#base/bus';
import { Version } from './settings';

/**
 * The one object on which the program hangs. Each member has one home: the file that declares it here and hands it in
 * with `provide`.
 * `declare module './App' { interface Application { printController: PrintController } }`
 */
export interface Application {
  /** The bus through which components talk to each other. */
  readonly vent: Bus;
  /** Client version text. */
  core: string;
}

export const App = { vent, core: Version.VERSION } as Application;

/** Adds members to the application object; getters stay getters. */
export function provide(members: Partial<Application>): void {
  Object.defineProperties(App, Object.getOwnPropertyDescriptors(members));
}
