import { recordOf } from '#base/recordOf';
import type { Items } from '#base/storage/Items';

type Values = Record<string, unknown>;

/** The number of each tab's changes that a record contains. The tab that wrote last comes last. */
type ChangeCounts = Array<[tab: string, count: number]>;

interface Change {
  item: string;
  values: Values;
  /** How many changes this tab had made, including this one. */
  count: number;
  time: number;
}

/** Milliseconds after which every other tab has seen a change. */
const settlingTime = 2000;

/**
 * Records that are each stored as JSON in one storage item.
 *
 * A browser shows a tab's changes to the others some milliseconds late, so another tab may store a record that lacks
 * them. Each record therefore counts the changes that it contains, and a tab repeats its own that were lost.
 */
export class PortalRecords {
  /** The record that was read last. With the contacts in it, parsing it on every read would be slow. */
  private parsed = { text: undefined as unknown, record: {} as Values, counts: [] as ChangeCounts };
  private readonly tab = Math.random().toString(36).slice(2, 8);
  private count = 0;
  private changes: Change[] = [];

  /** The values of `caches` can be fetched again. */
  constructor(
    private readonly items: Items,
    private readonly caches: readonly string[],
  ) {}

  /** Starts repeating lost changes as soon as another tab writes. */
  follow(): void {
    globalThis.addEventListener?.('storage', ({ key }) => {
      if (key && this.lostValues(key)) this.change(key, {});
    });
  }

  get(item: string): Values {
    return this.parse(item).record;
  }

  /** Merges values into a record. Undefined removes a key. */
  change(item: string, values: Values): void {
    const { count } = this;
    let changed: Values = {};
    const isStored = this.items.set(item, () => {
      const { text, record, counts } = this.parse(item);
      changed = { ...this.lostValues(item), ...values };
      // The same text raises no event, so two tabs that react to each other's changes come to rest.
      if (text !== undefined && Object.keys(changed).every((key) => isSame(changed[key], record[key]))) return text;
      this.count += 1;
      const others = counts.filter(([tab]) => tab !== this.tab).slice(-9);
      return JSON.stringify({ ...record, ...changed, changeCounts: [...others, [this.tab, this.count]] });
    });
    if (isStored && this.count > count) this.remember({ item, values: changed, count: this.count, time: Date.now() });
  }

  private remember(change: Change): void {
    // a cached response must not reappear after a sign-out in the other tab
    const lasting = Object.entries(change.values).filter(([key, value]) => !value || !this.caches.includes(key));
    this.changes = [...this.changes.filter(isRecent), { ...change, values: Object.fromEntries(lasting) }];
  }

  /** This tab's latest changes that the stored record lacks. */
  private lostValues(item: string): Values | undefined {
    const changes = this.changes.filter((change) => change.item === item && isRecent(change));
    if (changes.length === 0) return undefined;
    const { counts } = this.parse(item);
    const included = counts.find(([tab]) => tab === this.tab)?.[1] ?? 0;
    const lost = changes.filter(({ count }) => count > included);
    // a record without counts was deleted by the user, or written by another application
    return counts.length > 0 && lost.length > 0 ? Object.assign({}, ...lost.map(({ values }) => values)) : undefined;
  }

  private parse(item: string) {
    const text = this.items.get(item);
    if (text !== this.parsed.text) {
      const { changeCounts = [], ...record } = recordOf(text);
      this.parsed = { text, record, counts: changeCounts as ChangeCounts };
    }
    return this.parsed;
  }
}

const isRecent = ({ time }: Change) => Date.now() - time < settlingTime;

const isSame = (one: unknown, other: unknown) => one === other || JSON.stringify(one) === JSON.stringify(other);
