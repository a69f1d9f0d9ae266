import type { SigningRole } from '#model/files/PreviewRequest';
import type { SignatureRecord } from '#service/attachments/AttachmentRecord';

/** The part of the person with this address in a document. A record without a user counts as their own. */
export function signingRole(signlist: SignatureRecord[], address: string | undefined): Required<SigningRole> {
  const own = signlist.filter(({ user }) => !user || user.email === address);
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
  if (!decline?.declinedDate) return { ...role, signlist, esign: true, viewer: own.length === 0 };
  const { declinedDate: declined, declineReason = '', user } = decline;
  return { ...role, signlist, declined, declineReason, actor: user ?? false };
}
