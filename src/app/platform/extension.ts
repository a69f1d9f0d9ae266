/** The browser extension that shows the page. */
export interface ExtensionRuntime {
  id: string;
  sendMessage(message: object): unknown;
}

type Browser = { runtime?: Partial<ExtensionRuntime> } | undefined;

/** The messaging of the browser extension in which the page runs; undefined in a plain page. */
export function extension(): ExtensionRuntime | undefined {
  const page = globalThis as { browser?: Browser; chrome?: Browser };
  const runtime = page.browser?.runtime ?? page.chrome?.runtime;
  return runtime?.id ? (runtime as ExtensionRuntime) : undefined;
}
