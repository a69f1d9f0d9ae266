import { arrayBufferToBase64, base64ToBytes } from '../bytes';
import type { Items } from './Items';

const prefix = 'secret:';
const algorithm = 'AES-GCM';
const ivLength = 12;
/** In characters. Browsers store five million, and Base64 adds a third. */
const longestText = (5 * 1024 ** 2 * 3) / 4;

/**
 * Strings stored encrypted with a non-extractable key, so that a copy of the storage alone reveals nothing. Encryption
 * is asynchronous, so reads and writes go through a plain-text copy in memory. If the browser cannot store the key, the
 * values exist only in memory.
 */
export class SecretTexts {
  private readonly open = new Map<string, { text: string; isStored: boolean }>();
  private work: Promise<void> = Promise.resolve();
  private browserKey: Promise<CryptoKey> | undefined;

  constructor(private readonly items: Items) {}

  /** Whether a storage key belongs to this class. */
  static owns(item: string): boolean {
    return item.startsWith(prefix);
  }

  /** Decrypts the stored values and starts following changes from other tabs. */
  async load(): Promise<void> {
    globalThis.addEventListener?.('storage', ({ key }) => {
      // `key` is null when another tab clears the whole storage.
      if (key === null) this.readAll();
      else if (SecretTexts.owns(key)) this.read(key.slice(prefix.length));
    });
    this.readAll();
    await this.work;
  }

  get(name: string): string | undefined {
    return this.open.get(name)?.text;
  }

  names(): string[] {
    return [...this.open.keys()];
  }

  /** Where the text has no room, a shorter one is stored. */
  set(name: string, text: string, ...shorter: string[]): void {
    const entry = { text, isStored: false };
    this.open.set(name, entry);
    this.queue(async () => {
      const store = await this.seal(name, text, ...shorter).catch(() => undefined);
      if (this.open.get(name) !== entry) return;
      entry.isStored = store?.() ?? false;
      if (!entry.isStored) this.items.delete(prefix + name);
    });
  }

  /**
   * Like `set`, but only encrypts, and resolves with a function that stores the text at once: a closing page has no time to
   * encrypt. It returns whether there was room. Until it is loaded again, the text can't be read.
   */
  async seal(name: string, ...texts: string[]): Promise<() => boolean> {
    const storable = [...new Set(texts)].filter(({ length }) => length <= longestText);
    const encrypted = await Promise.all(storable.map((text) => this.encrypt(text)));
    return () => encrypted.some((text) => this.items.set(prefix + name, text));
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
      const encrypted = this.items.get(prefix + name);
      const text = encrypted === undefined ? undefined : await this.decrypt(String(encrypted)).catch(() => undefined);
      // Skip if the value changed during decryption: another tab's write raises its own event, and ours is still
      // queued.
      if (this.items.get(prefix + name) !== encrypted || this.open.get(name)?.isStored === false) return;
      if (text === undefined) this.open.delete(name);
      else this.open.set(name, { text, isStored: true });
    });
  }

  /** Runs steps in sequence, so that the last write wins. */
  private queue(step: () => Promise<void>): void {
    this.work = this.work.then(step);
  }

  private async encrypt(text: string): Promise<string> {
    const iv = crypto.getRandomValues(new Uint8Array(ivLength));
    const encrypted = await crypto.subtle.encrypt(
      { name: algorithm, iv },
      await this.key(),
      new TextEncoder().encode(text),
    );
    // twelve bytes end without padding, so the two can be joined
    return arrayBufferToBase64(iv.buffer) + arrayBufferToBase64(encrypted);
  }

  private async decrypt(encrypted: string): Promise<string> {
    const bytes = base64ToBytes(encrypted);
    const [iv, content] = [bytes.subarray(0, ivLength), bytes.subarray(ivLength)];
    return new TextDecoder().decode(await crypto.subtle.decrypt({ name: algorithm, iv }, await this.key(), content));
  }

  /** Loaded lazily: most first visits have nothing to encrypt or decrypt. */
  private key(): Promise<CryptoKey> {
    this.browserKey ??= findKey();
    return this.browserKey;
  }
}

/** Reads the encryption key from IndexedDB, creating it on first use. */
async function findKey(): Promise<CryptoKey> {
  const fresh = await crypto.subtle.generateKey({ name: algorithm, length: 256 }, false, ['encrypt', 'decrypt']);
  const opening = indexedDB.open('secrets');
  opening.onupgradeneeded = () => opening.result.createObjectStore('keys');
  const database = await finished(opening);
  try {
    // Read and write in one transaction, so that two tabs opened together get the same key.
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
