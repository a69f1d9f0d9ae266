export interface ExtensionRuntime {
  id: string;
  sendMessage(message: object): unknown;
  onMessage?: { addListener(listener: MessageListener): void; removeListener(listener: MessageListener): void };
}

/** Returns true to keep `respond` usable after it has returned. */
type MessageListener = (message: { command?: string }, sender: unknown, respond: (answer: unknown) => void) => boolean;

type Browser = { runtime?: Partial<ExtensionRuntime> } | undefined;

/** The browser extension's messaging API; undefined outside an extension. */
export function extension(): ExtensionRuntime | undefined {
  const page = globalThis as { browser?: Browser; chrome?: Browser };
  const runtime = page.browser?.runtime ?? page.chrome?.runtime;
  return runtime?.id ? (runtime as ExtensionRuntime) : undefined;
}
