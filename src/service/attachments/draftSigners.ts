import { GuidMap } from '#base/GuidMap';
import { isSameAddress } from '#base/isSameAddress';
import type { DraftSignature } from './AttachmentRecord';

/** The signers that were last stored for each document of a draft. */
const stored = new GuidMap<readonly DraftSignature[]>();

export const keepDraftSigners = (attachmentGuid: string, signatures: readonly DraftSignature[] = []): void => {
  stored.set(attachmentGuid, signatures);
};

/** Call it when the user may change. */
export const forgetDraftSigners = (): void => stored.clear();

/** A signer's level and boxes, without the ids, which the service replaces. */
const contentOf = ({ order, placeholders = [] }: DraftSignature): string =>
  JSON.stringify([order || 1, placeholders.map((box) => [box.type, box.page, box.xPosition, box.yPosition])]);

/**
 * Puts the addresses under which the signers were stored in place of those that the service returned: it returns the
 * main address of somebody who was stored under an alias. A signer whose address differs is recognised by their level
 * and boxes.
 */
export function withStoredAddresses(
  attachmentGuid: string,
  returned: readonly DraftSignature[] = [],
): DraftSignature[] {
  const known = stored.get(attachmentGuid) ?? [];
  const isMissingIn =
    (signers: readonly DraftSignature[]) =>
    ({ emailAddress }: DraftSignature) =>
      !signers.some((other) => isSameAddress(other.emailAddress, emailAddress));
  const isRenamed = isMissingIn(known);
  const unmatched = known.filter(isMissingIn(returned));
  return returned.map((signer) => {
    const index = isRenamed(signer) ? unmatched.findIndex((one) => contentOf(one) === contentOf(signer)) : -1;
    const [match] = index < 0 ? [] : unmatched.splice(index, 1);
    return match ? { ...signer, emailAddress: match.emailAddress } : signer;
  });
}
