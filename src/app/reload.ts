import { provide } from './App';

declare module './App' {
  interface Application {
    /** Starts the program afresh. */
    reload(): void;
  }
}

provide({ reload: () => location.reload() });
