import { App, provide } from '#app/App';
import { type OperationEvents, operation, service } from '../transport/operation';
import { path } from '../transport/path';
import type { DraftSignature, SignatureRecord } from './AttachmentRecord';

declare module '#app/App' {
  interface Application {
    /** What the user typed to sign, written by `encodePassword`. The next signature or refusal takes it along. */
    password: string | false;
    /** The proof that the user signed in anew to sign; taken along in the same way. */
    reauthToken: string | false;
  }
}

/** Forgets what would open the next signature: for when the user closes the signing window or signs out. */
export function forgetProof(): void {
  App.password = false;
  App.reauthToken = false;
}

/** Both values serve for one request, whatever becomes of it. */
function takeProof(): Record<string, string> {
  const { password, reauthToken } = App;
  forgetProof();
  return { ...(reauthToken && { 'x-vp-auth-audit': reauthToken }), ...(password && { 'x-vp-password': password }) };
}

/** Who signs a document, where, in which order and until when. */
const signingOperations = {
  signAttachment: operation<object>()('api:sign:attachment', (attachmentGuid: string, fullName: string) => ({
    method: 'POST',
    path: path`/attachments/${attachmentGuid}/signature`,
    json: { answer: fullName, attachmentGuid },
    headers: takeProof(),
  })),
  declineAttachment: operation<object>()('api:decline:attachment', (attachmentGuid: string, reason?: string) => ({
    method: 'POST',
    path: path`/attachments/${attachmentGuid}/signature/decline`,
    json: { attachmentGuid, reason: reason || undefined },
    headers: takeProof(),
  })),
  getSignatures: operation<{ signatures: SignatureRecord[] }>()('api:get:signatures', (attachmentGuid: string) => ({
    path: path`/attachments/${attachmentGuid}/signatures`,
    json: { attachmentGuid },
  })),

  getDraftESignatures: operation<{ signatures: DraftSignature[] }>()(
    'api:get:draft:esignatures',
    ({ attachmentGuid }: { attachmentGuid: string }) => ({
      path: path`/attachments/${attachmentGuid}/draft/signatures`,
      json: { attachmentGuid },
    }),
  ),
  setDraftESignatures: operation<object>()(
    'api:set:draft:esignatures',
    (draft: { attachmentGuid: string; signatures?: DraftSignature[] }) => ({
      method: 'PUT',
      path: path`/attachments/${draft.attachmentGuid}/draft/signatures`,
      json: { signatures: draft.signatures ?? [], attachmentGuid: draft.attachmentGuid },
      echo: draft,
    }),
  ),
  /** Without a deadline the document has none from now on. */
  updateEsignatureDeadline: operation<object>()(
    'api:update:esignature:deadline',
    ({ attachmentGuid, deadline }: { attachmentGuid: string; deadline?: string | false }) => ({
      method: 'PUT',
      path: path`/attachments/${attachmentGuid}/deadline`,
      json: { attachmentGuid, eSignatureDeadline: deadline || undefined },
    }),
  ),
  sendEsignatureReminder: operation<object>()(
    'api:send:esignature:reminder',
    (attachmentGuid: string, emailAddresses: string[]) => ({
      method: 'POST',
      path: path`/attachments/${attachmentGuid}/reminder`,
      json: { attachmentGuid, emailAddresses },
    }),
  ),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof signingOperations> {}
}

provide({ password: false, reauthToken: false });

export const signing = service(signingOperations);
