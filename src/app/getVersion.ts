import { App, provide } from './App';

export interface ClientVersion {
  Major: number;
  Minor: number;
  Build: number;
}

declare module './App' {
  interface Application {
    getVersion(): ClientVersion | false;
  }
}

/** The parsed client version, or false if none is set. */
export function getVersion(): ClientVersion | false {
  if (!App.core) return false;
  const [Major = 0, Minor = 0, Build = 0] = App.core.split('.').map(Number);
  return { Major, Minor, Build };
}

provide({ getVersion });
