/** The interface shared by a `Map` and the Web Storage adapter. */
type Values = Pick<Map<string, unknown>, 'get' | 'delete' | 'keys'> & { set(name: string, value: unknown): unknown };

/** A key-value store on Web Storage, which stringifies values. Falls back to memory if storage is unusable. */
export class Items {
  private readonly values: Values;

  /** `freeSpace` is called when the storage is full. It may only delete. */
  constructor(
    storage: Storage | undefined,
    private readonly freeSpace: () => void,
  ) {
    this.values = storage && isUsable(storage) ? stored(storage) : new Map();
  }

  get(name: string): unknown {
    return this.values.get(name);
  }

  /** If the storage is full, frees space and tries again. Returns false, keeping the old value, if that fails. */
  set(name: string, value: unknown): boolean {
    if (this.tryToSet(name, value)) return true;
    this.freeSpace();
    return this.tryToSet(name, value);
  }

  delete(name: string): void {
    this.values.delete(name);
  }

  keys(): string[] {
    return [...this.values.keys()];
  }

  private tryToSet(name: string, value: unknown): boolean {
    try {
      this.values.set(name, value);
      return true;
    } catch {
      return false;
    }
  }
}

/** Undefined if the storage is unavailable or blocked by the user. */
export function browserStorage(kind: 'localStorage' | 'sessionStorage' = 'localStorage'): Storage | undefined {
  try {
    return globalThis[kind];
  } catch {
    return undefined;
  }
}

/** Whether anything can be stored beyond the end of the page. Some host pages' frames can't. */
export function hasStorage(): boolean {
  const storage = browserStorage();
  return storage !== undefined && isUsable(storage);
}

/** A failed write to non-empty storage only means that it is full. */
function isUsable(storage: Storage): boolean {
  try {
    storage.setItem('1', '1');
    return true;
  } catch {
    return storage.length > 0;
  }
}

const stored = (storage: Storage): Values => ({
  get: (name) => storage.getItem(name) ?? undefined,
  set: (name, value) => storage.setItem(name, serialize(value)),
  delete: (name) => storage.removeItem(name) === undefined,
  keys: () => Array.from({ length: storage.length }, (_, index) => storage.key(index)!).values(),
});

/** Serializes a value for storage, objects as JSON. */
export const serialize = (value: unknown): string =>
  typeof value === 'object' ? JSON.stringify(value) : String(value);
