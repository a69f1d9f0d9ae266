import { isRecent } from '#base/isRecent';
import { recordOf } from '#base/recordOf';
import type { Items } from '#base/storage/Items';

type Values = Record<string, unknown>;

interface Change {
  item: string;
  key: string;
  value: unknown;
  time: number;
}

/** Milliseconds after which every other tab has seen a change. */
const settlingTime = 2000;

/**
 * Records that are each stored as JSON in one storage item.
 *
 * A browser shows a tab's changes to the others some milliseconds late, so another tab may store a record that lacks
 * them. Each record therefore holds the time of every key's latest change, and a tab repeats those of its own that are
 * later.
 */
export class PortalRecords {
  /** The record that was read last. It is parsed again only after its text has changed. */
  private parsed = { text: undefined as unknown, record: {} as Values, times: {} as Record<string, number> };
  private changes: Change[] = [];

  constructor(private readonly items: Items) {}

  /** Starts repeating lost changes as soon as another tab writes. */
  follow(): void {
    globalThis.addEventListener?.('storage', ({ key, newValue }) => {
      if (!key || !newValue) return;
      const lost = this.lostChanges(key);
      if (lost.length > 0) this.store(key, lost);
    });
  }

  get(item: string): Values {
    return this.parse(item).record;
  }

  /** Merges values into a record. Undefined removes a key. */
  change(item: string, values: Values): void {
    const time = Date.now();
    const changes = Object.entries(values).map(([key, value]) => ({ item, key, value, time }));
    if (this.store(item, [...this.lostChanges(item), ...changes]))
      this.changes = [...this.changes.filter(isSettling), ...changes];
  }

  private store(item: string, changes: Change[]): boolean {
    const { text, record, times } = this.parse(item);
    if (text !== undefined && changes.every(({ key, value }) => isSame(value, record[key]))) return true;
    const values = Object.fromEntries(changes.map(({ key, value }) => [key, value]));
    const changeTimes = { ...times, ...Object.fromEntries(changes.map(({ key, time }) => [key, time])) };
    return this.items.set(item, JSON.stringify({ ...record, ...values, changeTimes }));
  }

  /** This tab's latest changes that the stored record lacks. */
  private lostChanges(item: string): Change[] {
    const isLost = ({ key, time }: Change) => time > (this.parse(item).times[key] ?? 0);
    return this.changes.filter((change) => change.item === item && isSettling(change) && isLost(change));
  }

  private parse(item: string) {
    const text = this.items.get(item);
    if (text !== this.parsed.text) {
      const { changeTimes = {}, ...record } = recordOf(text);
      this.parsed = { text, record, times: changeTimes as Record<string, number> };
    }
    return this.parsed;
  }
}

const isSettling = ({ time }: Change) => isRecent(time, settlingTime);

const isSame = (one: unknown, other: unknown) => one === other || JSON.stringify(one) === JSON.stringify(other);
