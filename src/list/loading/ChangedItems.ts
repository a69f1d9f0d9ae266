import { bareGuid } from '#base/guid';
import { codeOf, type ResultPage, SESSION_EXPIRED } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { inHundreds } from '#service/transport/inHundreds';
import type { Callback } from '#service/transport/operation';
import { ChangeNotices } from './ChangeNotices';

/** Milliseconds until a failed lookup is repeated. */
const repeatDelay = 3000;

/** By guid without dashes. Undefined if the service does not have the item. */
export type LookedUp<Item> = ReadonlyMap<string, Item | undefined>;

/**
 * Fetches items that have changed at the service. The user did not ask for it, so a failure is not reported, but the
 * request is repeated once.
 */
export class ChangedItems<Item extends { guid: string }> {
  private readonly notices = new ChangeNotices((guids) => void this.lookUp(guids));
  private readonly closing = new AbortController();
  private lookupCount = 0;
  /** The latest lookup that has answered for each item. Responses can arrive out of order. */
  private readonly lastLookups = new Map<string, number>();

  /** `take` gets the items of each response, without those that a later request has answered for. */
  constructor(
    private readonly search: (guids: string[], done: Callback<ResultPage<Item>>) => unknown,
    private readonly take: (items: LookedUp<Item>) => void,
  ) {}

  /** Fetches the item soon, together with others that change meanwhile. */
  add(guid: string): void {
    this.notices.add(guid);
  }

  async lookUp(guids: string[]): Promise<void> {
    const lookup = ++this.lookupCount;
    for (const some of inHundreds(guids)) await this.lookUpSome(some, lookup);
  }

  private async lookUpSome(guids: string[], lookup: number): Promise<void> {
    const ask = () => askRenewing<ResultPage<Item>>((done) => void this.search(guids, done), this.closing.signal);
    let answer = await ask();
    if (answer.responseStatus && codeOf(answer) !== SESSION_EXPIRED) {
      await new Promise((done) => setTimeout(done, repeatDelay));
      answer = await ask();
    }
    if (answer.responseStatus) return;

    const found = new Map(answer.results?.map((item) => [bareGuid(item.guid), item]));
    const current = guids.filter((guid) => lookup >= (this.lastLookups.get(guid) ?? 0));
    for (const guid of current) this.lastLookups.set(guid, lookup);
    this.take(new Map(current.map((guid) => [guid, found.get(guid)])));
  }

  destroy(): void {
    this.closing.abort();
    this.notices.destroy();
  }
}
