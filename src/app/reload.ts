/*
 * Registers a full page reload as a member of `Application`.
 */
import { provide } from './App';

declare module './App' {
  interface Application {
    reload(): void;
  }
}

provide({ reload: () => location.reload() });
