import { provide } from './App';

declare module './App' {
  interface Application {
    /** Loads and starts the features that need a signed-in user. Idempotent. */
    startFeatures(): Promise<void>;
  }
}

provide({ startFeatures: () => Promise.resolve() });
