/** What both a map and the browser's storage can do. */
type Values = Pick<Map<string, unknown>, 'get' | 'delete' | 'keys'> & { set(name: string, value: unknown): unknown };

/** Named values in the browser's storage, or in memory where nothing can be stored. Stored values become texts. */
export class Items {
  private readonly values: Values;
  private isMakingRoom = false;

  /** `makeRoom` is called when the storage is full. */
  constructor(
    storage: Storage | undefined,
    private readonly makeRoom: () => void,
  ) {
    this.values = storage && isUsable(storage) ? stored(storage) : new Map();
  }

  get(name: string): unknown {
    return this.values.get(name);
  }

  /** The value is asked for again after room was made. When that does not help, the old one stays. */
  set(name: string, value: () => unknown): boolean {
    if (this.tryToSet(name, value)) return true;
    // what makes room writes shorter values, which may fail too
    if (this.isMakingRoom) return false;
    this.isMakingRoom = true;
    this.makeRoom();
    this.isMakingRoom = false;
    return this.tryToSet(name, value);
  }

  delete(name: string): void {
    this.values.delete(name);
  }

  keys(): string[] {
    return [...this.values.keys()];
  }

  private tryToSet(name: string, value: () => unknown): boolean {
    try {
      this.values.set(name, value());
      return true;
    } catch {
      return false;
    }
  }
}

/** The browser's storage, or that of one tab; undefined where there is none or the user forbids it. */
export function browserStorage(kind: 'localStorage' | 'sessionStorage' = 'localStorage'): Storage | undefined {
  try {
    return globalThis[kind];
  } catch {
    return undefined;
  }
}

/** A storage that holds something works, even if it is full. */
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
  set: (name, value) => storage.setItem(name, textOf(value)),
  delete: (name) => storage.removeItem(name) === undefined,
  keys: () => Array.from({ length: storage.length }, (_, index) => storage.key(index)!).values(),
});

/** A value as the storage keeps it: records as JSON. */
export const textOf = (value: unknown): string => (typeof value === 'object' ? JSON.stringify(value) : String(value));
