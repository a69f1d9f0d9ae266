// Vitest setup file: page tests that run one after another share a browser, which keeps what the last one has stored, and
// the pointer where it was. Whatever a test shows there would count as hovered.
import { beforeEach } from 'vitest';
import { commands } from 'vitest/browser';

declare module 'vitest/browser' {
  interface BrowserCommands {
    movePointerAway(): Promise<void>;
  }
}

localStorage.clear();
sessionStorage.clear();

beforeEach(() => commands.movePointerAway());
