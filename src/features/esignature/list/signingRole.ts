/*
 * Derives the user's role from a sign list by precedence: the user's own signature, then a refusal
 * by anybody, then the open invitation to sign.
 */
import type { SigningRole } from '#model/files/PreviewRequest';
import { isOwnSigner } from '#model/signing/signingRules';
import type { SignatureRecord } from '#service/attachments/AttachmentRecord';

/** The user's part in a document. */
export function signingRole(signlist: SignatureRecord[]): Required<SigningRole> {
  const own = signlist.filter(isOwnSigner);
  const signed = own.findLast(({ signedDate }) => signedDate)?.signedDate;
  const decline = signlist.findLast(({ declinedDate }) => declinedDate);
  const role = {
    signed: false,
    esign: false,
    viewer: false,
    declined: false,
    declineReason: '',
    actor: false,
  } as const;
  if (signed) return { ...role, signlist, signed };
  // `esign` is true for viewers as well; `viewer` marks that no entry in the list is the user's
  // own.
  if (!decline?.declinedDate) return { ...role, signlist, esign: true, viewer: own.length === 0 };
  const { declinedDate: declined, declineReason = '', user } = decline;
  return { ...role, signlist, declined, declineReason, actor: user ?? false };
}
