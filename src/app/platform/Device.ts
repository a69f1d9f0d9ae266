/** What the program asks of the device that shows it. In a browser most of it does nothing. */
export interface Device {
  /** Calls one of the two. */
  isFingerprintAvailable(available: () => void, notAvailable: () => void): void;
  verifyFingerprint(prompt: { message: string }, verified: () => void, refused: () => void): void;
  /** Asks for notices of what happens elsewhere: from the phone, and while the program is open. */
  doRegisterPush(): void;
  /** When the phone app went to the background; false while it is in front. */
  pausing: number | false;
  /** How much longer each of these waits while the app is in the background. */
  pausingTimer: { sessionTimeout: number; buffering: number; bufferingMax: number };
}

declare module '../App' {
  interface Application {
    Device?: Device;
  }
}
