/** Device capabilities. In a browser most of them are no-ops. */
export interface Device {
  /** Calls one of the two callbacks. */
  isFingerprintAvailable(available: () => void, notAvailable: () => void): void;
  verifyFingerprint(prompt: { message: string }, verified: () => void, refused: () => void): void;
  /** Registers for push notifications on the phone and for real-time notifications while the app is open. */
  doRegisterPush(): void;
  /** When the phone app went to the background; false while it is in the foreground. */
  pausing: number | false;
  /** The factor for each of these timeouts while the app is in the background. */
  pausingTimer: { sessionTimeout: number; buffering: number; bufferingMax: number };
  /** How many tracking notices of one burst are shown; the rest are summarised. */
  maxNotificationCount: number;
  /** The files last shared into the phone app. Whoever attaches them empties the list. */
  tempFiles?: SharedFile[];
  /** Prints a whole HTML document on the device's printer. Returns false when there is none. */
  print(html: string): boolean;
}

/** An object of the phone's file plugin. It has the members of a `File` but is no instance of it. */
export interface SharedFile extends File {
  /** The name to attach it under, when the share supplied one. */
  customFileName?: string;
}

declare module '../App' {
  interface Application {
    /** In a browser, absent on the sign-in page: it is added with the features. */
    Device: Device;
  }
}
