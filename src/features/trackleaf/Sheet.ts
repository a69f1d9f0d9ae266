import type { BasicMail } from '#model/mail/BasicMail';
import type { OpenedRecord } from '#model/messages/OpenedRecord';
import type { AttachmentRecord, SignatureRecord } from '#service/attachments/AttachmentRecord';
import type { TrackingRecord } from '#service/ServiceTracking';
import type { basicPane } from './basic/basicPane';
import type { SheetDraft } from './draft/SheetDraft';
import type { OwnAct, SheetHeaders } from './events';
import type { filePanels } from './file/filePanels';

/** An item whose tracking the sheet loads. Responses are stored in the item that asked, so none reaches another. */
interface TrackedItem {
  guid: string;
  /** Undefined until the first search has succeeded. */
  tracking?: TrackingRecord[] | undefined;
  /** What the user has done with the item since it was opened; the service may not report it yet. */
  ownActs: Set<OwnAct>;
  /** The latest request failed, so what is shown may be incomplete. */
  hasFailed?: boolean;
  /** Cancels the requests of the latest load. */
  loading?: AbortController;
}

export interface ShownMessage extends TrackedItem {
  kind: 'message' | 'recall';
  record: OpenedRecord;
  /** The message is protected, and has not been opened with its password. */
  isLocked: boolean;
  /** When the latest request for the tracking was sent. */
  askedAt?: number;
  /** The tracking has changed since its running load began. */
  isOutdated?: boolean;
  /** The host page's warning about the message, as plain text. */
  warning?: string;
  /** Set if the browser extension's page supplied the message. That page also draws its files. */
  extension?: { headers: SheetHeaders; portalCode: string | undefined } | undefined;
}

export interface ShownFile extends TrackedItem {
  kind: 'file';
  password?: string | undefined;
  /** The opener's guess until the details arrive. */
  isDocument: boolean;
  details?: AttachmentRecord | undefined;
  signatures?: SignatureRecord[] | undefined;
  /** The signers could not be read, so everybody seems to have to sign. */
  lacksSigners?: boolean;
  /** Draws the details. Its code loads with the first file. */
  panels?: typeof filePanels;
  lacksPanels?: boolean;
}

export interface ShownMail {
  kind: 'basic';
  mail: BasicMail;
  /** Missing while its code loads, and if that failed. */
  pane?: typeof basicPane | undefined;
}

export type Shown =
  | { kind: 'empty' }
  /** Both draw the sheet's `draft`: a new message, or an answer that inherits its parent's options. */
  | { kind: 'compose' | 'composeMessage' }
  | ShownMessage
  | ShownFile
  | ShownMail;

export type PanelName = 'OVERVIEW' | 'POLICY' | 'FILE' | 'ESIGNATURE' | 'TRACKING';
/** True for a folded panel. */
type Folds = { [panel in PanelName]?: boolean };

/** The folds that carry over from one item to the next, with their initial values. */
const deliveryState = (): { [kind in Shown['kind']]?: Folds } => ({
  message: { OVERVIEW: false, POLICY: true, TRACKING: true },
  composeMessage: { OVERVIEW: true, POLICY: true, TRACKING: true },
});

export const isMessage = (shown: Shown | undefined): shown is ShownMessage =>
  shown?.kind === 'message' || shown?.kind === 'recall';

/** Everything that the sheet shows. Whoever changes it calls `changed`, and the presenter draws it anew. */
export class Sheet {
  shown: Shown = { kind: 'empty' };
  /** What a previewed file lies over. */
  under: Shown | undefined;
  /** Only the next compose, or the end of the session, replaces it. */
  draft: SheetDraft | undefined;
  /** The loading view stands in place of the content. */
  isLoading = false;
  /** The note that there is no information hides the item, which stays. */
  isBlank = false;
  /** A long participants grid shows all its rows. */
  isGridExpanded = false;
  private folds = deliveryState();
  private readonly listeners = new Set<() => void>();

  /** The draft while it is on screen, or under a preview. */
  get openDraft(): SheetDraft | undefined {
    return (this.under ?? this.shown).kind === this.draft?.kind ? this.draft : undefined;
  }

  /** Returns a function that removes the listener. */
  onChange(listener: () => void): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  changed(): void {
    for (const listener of this.listeners) listener();
  }

  /** Shows another item, and drops the previous one with its running requests. */
  show(item: Shown, { isLoading = false } = {}): void {
    cancelRequests(this.under);
    this.under = undefined;
    this.replaceShown(item, isLoading);
  }

  /** Shows the loading view until the next item's record arrives. */
  awaitItem(): void {
    this.show({ kind: 'empty' }, { isLoading: true });
  }

  /** Lays a file over the shown item, which `closeFile` brings back. */
  showFile(file: ShownFile): void {
    if (this.shown.kind !== 'file' && this.shown.kind !== 'empty') this.under = this.shown;
    this.replaceShown(file, true);
  }

  closeFile(): void {
    if (!this.under) return;
    cancelRequests(this.shown);
    this.shown = this.under;
    this.under = undefined;
    this.isLoading = false;
    this.changed();
  }

  setLoading(isLoading: boolean): void {
    if (this.isLoading === isLoading) return;
    this.isLoading = isLoading;
    this.changed();
  }

  /** Undefined while neither the user nor a rule has decided. */
  isFolded(panel: PanelName, kind = this.shown.kind): boolean | undefined {
    return this.folds[kind]?.[panel];
  }

  /** Folds or unfolds a panel of the shown pane. */
  fold(panel: PanelName, isFolded: boolean): void {
    const { kind } = this.shown;
    this.folds[kind] = { ...this.folds[kind], [panel]: isFolded };
    this.changed();
  }

  /** Forgets everything of the user, passwords included. */
  clear(): void {
    this.draft = undefined;
    this.folds = deliveryState();
    this.show({ kind: 'empty' });
  }

  private replaceShown(item: Shown, isLoading: boolean): void {
    if (this.shown !== this.under) cancelRequests(this.shown);
    const { FILE, ESIGNATURE, ...carried } = this.folds[item.kind] ?? {};
    this.folds[item.kind] = item.kind in deliveryState() ? carried : {};
    this.shown = item;
    this.isLoading = isLoading;
    this.isBlank = false;
    this.isGridExpanded = false;
    this.changed();
  }
}

function cancelRequests(item: Shown | undefined): void {
  if (item && 'loading' in item) item.loading?.abort();
}
