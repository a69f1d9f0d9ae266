/** Device capabilities. In a browser most of them are no-ops. */
export interface Device {
  /** Calls one of the two callbacks. */
  isFingerprintAvailable(available: () => void, notAvailable: () => void): void;
  verifyFingerprint(prompt: { message: string }, verified: () => void, refused: () => void): void;
  /** Registers for push notifications on the phone and for real-time notifications while the app is open. */
  doRegisterPush(): void;
  /** When the phone app went to the background; false while it is in the foreground. */
  pausing: number | false;
  /** Extra time added to each of these timeouts while the app is in the background. */
  pausingTimer: { sessionTimeout: number; buffering: number; bufferingMax: number };
}

declare module '../App' {
  interface Application {
    Device?: Device;
  }
}
