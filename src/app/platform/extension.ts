export interface ExtensionRuntime {
  id: string;
  sendMessage(message: object): unknown;
}

type Browser = { runtime?: Partial<ExtensionRuntime> } | undefined;

/** The browser extension's messaging API; undefined outside an extension. */
export function extension(): ExtensionRuntime | undefined {
  const page = globalThis as { browser?: Browser; chrome?: Browser };
  const runtime = page.browser?.runtime ?? page.chrome?.runtime;
  return runtime?.id ? (runtime as ExtensionRuntime) : undefined;
}
