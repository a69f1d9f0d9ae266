import type { Items } from './Items';

const prefix = 'secret:';
const algorithm = 'AES-GCM';
const ivLength = 12;

/**
 * Texts that are stored encrypted, with a key that the browser keeps and never hands out: a copy of the storage gives
 * nothing away. Encryption takes a moment, so the open texts stay in memory, where they are read and written at once.
 * In a browser that keeps no key they live there only.
 */
export class SecretTexts {
  private readonly open = new Map<string, { text: string; isStored: boolean }>();
  private work: Promise<void> = Promise.resolve();
  private browserKey: Promise<CryptoKey> | undefined;

  constructor(private readonly items: Items) {}

  /** Whether an item of the storage is one of these. */
  static owns(item: string): boolean {
    return item.startsWith(prefix);
  }

  /** Opens what is stored and, from then on, what other pages store. */
  async load(): Promise<void> {
    globalThis.addEventListener?.('storage', ({ key }) => {
      // another page that empties the whole storage names no item
      if (key === null) this.readAll();
      else if (SecretTexts.owns(key)) this.read(key.slice(prefix.length));
    });
    this.readAll();
    await this.work;
  }

  get(name: string): string | undefined {
    return this.open.get(name)?.text;
  }

  set(name: string, text: string): void {
    const mine = { text, isStored: false };
    this.open.set(name, mine);
    this.queue(async () => {
      const sealed = await this.seal(text).catch(() => undefined);
      if (this.open.get(name) !== mine) return;
      mine.isStored = sealed !== undefined && this.items.set(prefix + name, () => sealed);
      if (!mine.isStored) this.items.delete(prefix + name);
    });
  }

  delete(name: string): void {
    this.open.delete(name);
    this.items.delete(prefix + name);
  }

  /** Waits until everything written so far is stored. */
  saved(): Promise<void> {
    return this.work;
  }

  private readAll(): void {
    const stored = [...this.items.keys()].filter(SecretTexts.owns).map((item) => item.slice(prefix.length));
    for (const name of new Set([...stored, ...this.open.keys()])) this.read(name);
  }

  private read(name: string): void {
    this.queue(async () => {
      const sealed = this.items.get(prefix + name);
      const text = sealed === undefined ? undefined : await this.unseal(String(sealed)).catch(() => undefined);
      // What changed meanwhile is newer: another page's is told by itself, this page's own is still being stored.
      if (this.items.get(prefix + name) !== sealed || this.open.get(name)?.isStored === false) return;
      if (text === undefined) this.open.delete(name);
      else this.open.set(name, { text, isStored: true });
    });
  }

  /** One after another, so that the last one asked for stays. */
  private queue(step: () => Promise<void>): void {
    this.work = this.work.then(step);
  }

  private async seal(text: string): Promise<string> {
    const iv = crypto.getRandomValues(new Uint8Array(ivLength));
    const sealed = await crypto.subtle.encrypt(
      { name: algorithm, iv },
      await this.key(),
      new TextEncoder().encode(text),
    );
    return btoa([...iv, ...new Uint8Array(sealed)].map((byte) => String.fromCharCode(byte)).join(''));
  }

  private async unseal(sealed: string): Promise<string> {
    const bytes = Uint8Array.from(atob(sealed), (sign) => sign.charCodeAt(0));
    const [iv, content] = [bytes.subarray(0, ivLength), bytes.subarray(ivLength)];
    return new TextDecoder().decode(await crypto.subtle.decrypt({ name: algorithm, iv }, await this.key(), content));
  }

  /** Fetched when there is something to encrypt or open: most first visits need none. */
  private key(): Promise<CryptoKey> {
    this.browserKey ??= findKey();
    return this.browserKey;
  }
}

/** This browser's key; the first page to ask makes it. */
async function findKey(): Promise<CryptoKey> {
  const fresh = await crypto.subtle.generateKey({ name: algorithm, length: 256 }, false, ['encrypt', 'decrypt']);
  const opening = indexedDB.open('secrets');
  opening.onupgradeneeded = () => opening.result.createObjectStore('keys');
  const database = await finished(opening);
  try {
    // One transaction looks and stores, so that two pages opened at once end with the same key.
    const keys = database.transaction('keys', 'readwrite').objectStore('keys');
    const known: CryptoKey | undefined = await finished(keys.get('key'));
    if (!known) await finished(keys.put(fresh, 'key'));
    return known ?? fresh;
  } finally {
    database.close();
  }
}

const finished = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
