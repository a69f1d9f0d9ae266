import { closestDraft, type Text } from './closestDraft';

/** Milliseconds. A save that another page has begun before one of this page may arrive so much later, and replace it. */
const longestSave = 10_000;

/** The drafts around the last saves of a page, for as long as a save of another page may arrive that has come from one. */
export class RecentSaves<T extends Text> {
  /** The latest first. */
  private saves: Array<{ drafts: T[]; until: number }> = [];

  /** Whether what is stored must be read again. */
  get isUnsettled(): boolean {
    return this.saves.length > 0;
  }

  /** `before` was stored when this page has sent the other one. */
  add(before: T, sent: T): void {
    this.saves.unshift({ drafts: [sent, before], until: Date.now() + longestSave });
  }

  /** Call it whenever what is stored has been read. */
  forgetSettled(): void {
    this.saves = this.saves.filter(({ until }) => until > Date.now());
  }

  /** What the stored draft has come from: `common`, unless another page has replaced that by what has come from an older one. */
  commonWith(common: T, stored: Text): T {
    return closestDraft([common, ...this.saves.flatMap(({ drafts }) => drafts)], stored);
  }
}
