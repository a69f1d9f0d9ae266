import { enterRequest } from '#app/unsavedWork';
import type { DraftSignature } from '#service/attachments/AttachmentRecord';
import { forgetDetails } from '#service/attachments/attachmentDetails';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { keepWork, releaseWork, takeKeptWork } from '#service/session/keptWork';
import type { ResponseStatus } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { tellRefusal } from '#view/onRefusal';

/** What the service holds of a document's design. */
export interface StoredDesign {
  guid: string;
  signatures: DraftSignature[];
  qrPosition: object;
}

type Refusals = Partial<Record<'signatures' | 'qrPosition', ResponseStatus | undefined>>;

export async function storeDesign(
  { guid, signatures, qrPosition }: StoredDesign,
  signal?: AbortSignal,
): Promise<Refusals> {
  const [draft, qrCode] = await Promise.all([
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
  return { signatures: draft.responseStatus, qrPosition: qrCode.responseStatus };
}

/** Keeps it for the next session. Returns a function that releases it, once it is stored after all. */
export function keepDesign(design: StoredDesign): () => void {
  const name = `design ${design.guid}`;
  keepWork(name, design, 'design');
  return () => releaseWork(name);
}

let storing = Promise.resolve();

/** Stores what was unsaved when the user's last session ended. Also waits for earlier calls. */
export function storeKeptDesigns(): Promise<void> {
  storing = enterRequest(storing.then(storeAll));
  return storing;
}

async function storeAll(): Promise<void> {
  for (const design of takeKeptWork('design') as StoredDesign[]) {
    const refused = await storeDesign(design);
    const refusal = refused.signatures ?? refused.qrPosition;
    if (refusal) tellRefusal(refusal);
  }
}
