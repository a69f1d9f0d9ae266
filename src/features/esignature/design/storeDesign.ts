import { App } from '#app/App';
import { bareGuid } from '#base/guid';
import { whileLocked } from '#base/whileLocked';
import { isSamePerson } from '#model/people/isSamePerson';
import type { AttachmentRecord, DraftSignature } from '#service/attachments/AttachmentRecord';
import { forgetDetails } from '#service/attachments/attachmentDetails';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { hasKeptWork, keepWork, keptWork, ownName, releaseWork } from '#service/session/keptWork';
import { type Answer, type Failure, isSettled } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { tellRefusal } from '#view/onRefusal';
import {
  addBoxes,
  type Design,
  type DesignedDocument,
  draftSignatures,
  emptyDesign,
  followOtherWindow,
  isOrdered,
  savedBoxes,
  startingLevels,
} from './Design';
import { cornerPosition, storedCorner } from './qrCorners';

/** Resolves with the design as the service holds it. */
export async function readDesign(
  { guid, signatories, pages }: DesignedDocument,
  signal?: AbortSignal,
): Promise<Answer<Design>> {
  const [draft, details] = await Promise.all([
    askRenewing<{ signatures?: DraftSignature[] }>(
      (done) => ServiceAttachment.getDraftESignatures({ attachmentGuid: guid }, done),
      signal,
    ),
    askRenewing<AttachmentRecord>((done) => ServiceAttachment.getAttachmentDetails(guid, done), signal),
  ]);
  if (draft.responseStatus) return draft;
  if (details.responseStatus) return details;
  // the service returns a signer's main address, where the To field may hold an alias or another letter case
  const asTyped = (address: string) => signatories.find((one) => isSamePerson(one, address)) ?? address;
  const saved = (draft.signatures ?? []).map((one) => ({ ...one, emailAddress: asTyped(one.emailAddress) }));
  const firstLevels = startingLevels(signatories, saved);
  const levels = App.portalPermissionsManager.isESignatureSigningOrderEnabled && isOrdered(saved) && firstLevels;
  const corner = storedCorner(details);
  return addBoxes({ ...emptyDesign, firstLevels, levels, corner }, savedBoxes(saved, pages, corner));
}

/**
 * The only writer of a document's design in this window. Another window may write it too: a save first takes over what was
 * changed there.
 */
export class DesignSaver {
  /**
   * `loaded` is the design as the page and the service had it in common last. `sent` is the one that was sent last: the
   * service may hold it even if no answer has come.
   */
  constructor(
    private readonly page: { design: Design },
    private readonly document: DesignedDocument,
    public loaded: Design,
    private sent = loaded,
  ) {}

  get isChanged(): boolean {
    return this.page.design !== this.loaded;
  }

  /** Keeps the design for the next session. Returns a function that releases it, once it is stored after all. */
  keep(): () => void {
    const { guid, signatories, pages } = this.document;
    const document = { guid, signatories, pages: pages.map(({ width, height }) => ({ width, height })) };
    const { loaded, sent, page } = this;
    const name = ownName(nameOf(guid));
    keepWork(name, { document, design: page.design, loaded, sent } satisfies KeptDesign, 'design');
    return () => releaseWork(name);
  }

  /** Resolves with the failure, if there is one. */
  async save(signal?: AbortSignal): Promise<Failure | undefined> {
    const { page, document } = this;
    const stored = await readDesign(document, signal);
    if (stored.responseStatus) return stored;
    const design = followOtherWindow(page.design, [this.loaded, this.sent], stored, document);
    page.design = design;
    this.loaded = stored;
    this.sent = design;
    const qrPosition = design.corner ? cornerPosition(design.corner, document.pages[0]!) : {};
    const failure = await storeDesign({ guid: document.guid, signatures: draftSignatures(design), qrPosition }, signal);
    if (!failure) this.loaded = design;
    return failure;
  }
}

/** What is sent. An earlier version has kept only this. */
interface SentDesign {
  guid: string;
  signatures: DraftSignature[];
  qrPosition: object;
}

async function storeDesign(
  { guid, signatures, qrPosition }: SentDesign,
  signal?: AbortSignal,
): Promise<Failure | undefined> {
  const answers = await Promise.all([
    askRenewing<object>(
      (done) => ServiceAttachment.setDraftESignatures({ attachmentGuid: guid, signatures }, done),
      signal,
    ),
    askRenewing<object>(
      (done) => ServiceAttachment.updateAttachmentQRCodeLocation({ guid, ...qrPosition }, done),
      signal,
    ),
  ]);
  forgetDetails();
  return answers.find((answer): answer is Failure => answer.responseStatus !== undefined);
}

// --- What the last session has left ---

interface KeptDesign {
  document: DesignedDocument;
  design: Design;
  loaded: Design;
  sent: Design;
}

const nameOf = (guid: string) => `design ${bareGuid(guid)}`;

/** Whether a design of this document is still to be stored. */
export const isKept = (guid: string): boolean => hasKeptWork('design', nameOf(guid));

let storing = Promise.resolve();

/** Stores what was unsaved when the user's last session ended. Also waits for earlier calls. */
export function storeKeptDesigns(): Promise<void> {
  storing = storing.then(() => whileLocked('kept designs', storeAll));
  return storing;
}

async function storeAll(): Promise<void> {
  for (const { name, work } of keptWork('design')) {
    const failure = await storeKept(work as KeptDesign | SentDesign);
    if (!failure || isSettled(failure)) releaseWork(name);
    if (failure) tellRefusal(failure.responseStatus, { offlineBar: true });
  }
}

function storeKept(kept: KeptDesign | SentDesign): Promise<Failure | undefined> {
  if (!('document' in kept)) return storeDesign(kept);
  const { document, design, loaded, sent } = kept;
  return new DesignSaver({ design }, document, loaded, sent).save();
}
