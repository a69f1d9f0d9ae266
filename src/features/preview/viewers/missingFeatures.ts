function addTo(target: object, features: object): void {
  for (const [name, value] of Object.entries(features))
    if (!(name in target)) Object.defineProperty(target, name, { value, writable: true, configurable: true });
}

/**
 * Adds what the PDF renderer uses and some supported browsers lack: Safari before 18, and Chrome before 132. Node.js 20
 * lacks the first two as well.
 */
export function addMissingFeatures(): void {
  addTo(Promise, {
    withResolvers() {
      const parts = {};
      const promise = new Promise((resolve, reject) => Object.assign(parts, { resolve, reject }));
      return Object.assign(parts, { promise });
    },
  });
  addTo(ArrayBuffer.prototype, {
    transferToFixedLength(this: ArrayBuffer, length = this.byteLength) {
      const bytes = new Uint8Array(length);
      bytes.set(new Uint8Array(this).subarray(0, length));
      return bytes.buffer;
    },
  });
  addTo(Response.prototype, {
    async bytes(this: Response) {
      return new Uint8Array(await this.arrayBuffer());
    },
  });
}
