import { App, provide } from './App';

declare module './App' {
  interface Application {
    /** Whether `log` writes anything. */
    debug_mode: boolean;
    log(text: string, record?: object): void;
  }
}

/** Logs to the console in debug mode. Never pass preferences, tokens or service responses. */
export function log(text: string, record?: object): void {
  if (!App.debug_mode) return;
  try {
    console.log(text);
    if (record) console.log(JSON.stringify(record));
  } catch (error) {
    console.log('error logging ', error);
  }
}

provide({ debug_mode: false, log });
