import { App } from '#app/App';
import { vent } from '#base/bus';
import type { Sheet } from '../Sheet';
import { startOptions } from './composeOptions';
import type { SheetDraft } from './SheetDraft';

/** Outlook's and Gmail's. */
const draftsFolders: unknown[] = ['drafts', 'DRAFT'];

/** Takes a draft from unencrypted to secure mode and back. `options.basic` of the draft says which one it is in. */
export class SecureMode {
  /** The compose screen has been asked to make a secure message of this mailbox draft. */
  isTurningSecure = false;
  /** What the user did before the secure message existed. */
  private waiting: Array<() => void> = [];

  constructor(
    private readonly sheet: Sheet,
    private readonly draft: SheetDraft,
  ) {}

  /** Going unencrypted drops the draft's options and files. */
  set(isSecure: boolean): void {
    const { draft, sheet } = this;
    this.isTurningSecure = false;
    if (isSecure) draft.options = { ...draft.options, basic: false };
    else {
      draft.options = { ...startOptions(App.portalPermissionsManager), basic: true };
      this.waiting = [];
      vent.pub('view:trackleaf:clean:attachments');
    }
    sheet.changed();
    vent.pub('view:trackleaf:basic:compose', !isSecure);
    this.runWaiting();
  }

  /** A mailbox's draft stays unencrypted until the compose screen has created its secure message. */
  turnSecure(): void {
    const { guid, action, options } = this.draft;
    if (!options.basic) return;
    this.isTurningSecure = !guid && (action === 'draft' || draftsFolders.includes(App.Globals.route?.folder));
    if (this.isTurningSecure) vent.pub('view:compose:module:create:basic:message:from:save:draft');
    else this.set(true);
  }

  /** Turns the draft secure and changes it, since an unencrypted mail has no options. */
  change(change: () => void): void {
    this.turnSecure();
    if (this.draft.options.basic) this.waiting.push(change);
    else change();
  }

  /** Turns the draft secure and runs `action` once its message exists; never, if the draft is left before. */
  withMessage(action: () => void): void {
    this.waiting.push(action);
    this.runWaiting();
    this.turnSecure();
  }

  /** Call it whenever the draft may have got its message. */
  runWaiting(): void {
    const { guid, options } = this.draft;
    if (guid !== undefined && !options.basic) for (const action of this.waiting.splice(0)) action();
  }
}
