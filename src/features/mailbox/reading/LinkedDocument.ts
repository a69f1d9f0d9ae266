import { vent } from '#base/bus';
import type { ItemOptions, ItemScreen } from '#view/modules';

/** The place in the mailbox of a document that a mail links to. The document's own page opens instead of this one. */
export class LinkedDocument implements ItemScreen {
  constructor(_root: HTMLElement, { route }: ItemOptions) {
    // the router can replace only a screen that it has
    queueMicrotask(() => vent.pub('app:on:view:esignature', route.guid ?? ''));
  }

  destroy(done?: () => void): void {
    done?.();
  }
}
