import type { PageSize } from '#model/signing/geometry';
import { ownRecord } from '#model/signing/signerNames';
import { isOpenSignature, isOwnSigner, ownSignature, sortPlaceholders } from '#model/signing/signingRules';
import type { SignaturePlaceholder, SignatureRecord } from '#service/attachments/AttachmentRecord';
import type { PersonRecord } from '#service/user/PersonRecord';
import { hasPage, keepInside } from '../boxes/boxLayout';

export interface SigningBox extends SignaturePlaceholder {
  user: PersonRecord;
  isOwn: boolean;
}

/**
 * The boxes of all who have still to sign, in reading order. The user's own are all shown, even one whose page does not
 * exist, because the signing could not be completed without it.
 */
export function signingBoxes(signatures: readonly SignatureRecord[], pages: readonly PageSize[]): SigningBox[] {
  const own = ownSignature(signatures);
  const boxes = signatures
    .filter((signature) => signature === own || (!isOwnSigner(signature) && isOpenSignature(signature)))
    .flatMap((signature) => {
      const { user = ownRecord(), placeholders = [] } = signature;
      return placeholders.map((box) => ({ ...box, user, isOwn: signature === own }));
    })
    .filter((box) => box.isOwn || hasPage(box, pages));
  return sortPlaceholders(boxes.map((box) => keepInside(box, pages)));
}

/** The first box after `current` that is not filled, wrapping around; `current` itself comes last. */
export function nextOpenBox<Box extends { isValid: boolean }>(
  boxes: readonly Box[],
  current: Box | undefined,
  isBackwards = false,
): Box | undefined {
  const walk = isBackwards ? [...boxes].reverse() : boxes;
  const start = current ? walk.indexOf(current) + 1 : 0;
  return [...walk.slice(start), ...walk.slice(0, start)].find(({ isValid }) => !isValid);
}
