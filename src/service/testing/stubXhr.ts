import { vi } from 'vitest';

/** As much of `XMLHttpRequest` as a chunk post uses, on top of `fetch`. It reports the whole body sent at once. */
class FetchXhr {
  readonly upload: { onprogress?(event: { loaded: number; total: number }): void } = {};
  onloadend?: () => void;
  withCredentials = false;
  status = 0;
  statusText = '';
  responseText = '';
  private method = '';
  private address = '';
  private readonly headers = new Headers();
  private readonly controller = new AbortController();

  open(method: string, address: string): void {
    this.method = method;
    this.address = address;
  }

  setRequestHeader(name: string, value: string): void {
    this.headers.set(name, value);
  }

  abort(): void {
    this.controller.abort();
  }

  async send(body: FormData): Promise<void> {
    const { method, headers, controller } = this;
    const credentials = this.withCredentials ? 'include' : 'same-origin';
    this.upload.onprogress?.({ loaded: 1, total: 1 });
    try {
      const response = await fetch(this.address, { method, headers, body, credentials, signal: controller.signal });
      this.responseText = await response.text();
      this.status = response.status;
      this.statusText = response.statusText;
    } catch {
      this.status = 0;
    }
    this.onloadend?.();
  }
}

/** Lets code that posts chunks run in Node.js, until `vi.unstubAllGlobals()`. Combines with `stubFetch`. */
export function stubXhr(): void {
  vi.stubGlobal('XMLHttpRequest', FetchXhr);
}
