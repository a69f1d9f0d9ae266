import { provide } from './App';

declare module './App' {
  interface Application {
    /** Brings what only signed-in users meet, and puts it to work; once, however often it is called. */
    startFeatures(): Promise<void>;
  }
}

provide({ startFeatures: () => Promise.resolve() });
