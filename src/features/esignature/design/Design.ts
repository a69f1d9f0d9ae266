// The design of one document, and the pure functions that change it.
import type { PageSize } from '#model/signing/geometry';
import type { DraftSignature, SignaturePlaceholder } from '#service/attachments/AttachmentRecord';
import { hasPage, keepInside } from '../boxes/boxLayout';
import type { Corner } from './qrCorners';

export interface DesignBox extends SignaturePlaceholder {
  id: string;
  /** The signer's address. */
  email: string;
  /** Shared by the boxes of one "Apply to all pages". */
  group?: string | undefined;
}

/** The addresses in each level of the signing order. Level 1 comes first. */
export type Levels = ReadonlyArray<readonly string[]>;

export interface Design {
  boxes: readonly DesignBox[];
  /** Everybody who has or had a box, so that removing a signer's last box is saved too. */
  signers: readonly string[];
  /** False while the signing order is switched off. */
  levels: Levels | false;
  /** The QR code's corner; false without a code. */
  corner: Corner | false;
  /** The QR placement hint: with its explanation, with its buttons only, or hidden. */
  hint: 'text' | 'buttons' | false;
}

type Pages = readonly PageSize[];

// --- Boxes ---

export function addBoxes(design: Design, added: readonly DesignBox[]): Design {
  const signers = [...new Set([...design.signers, ...added.map(({ email }) => email)])];
  return { ...design, signers, boxes: [...design.boxes, ...added] };
}

/** Replaces the box that has this one's id. */
export const replaceBox = (design: Design, changed: DesignBox): Design => ({
  ...design,
  boxes: design.boxes.map((box) => (box.id === changed.id ? changed : box)),
});

export const removeBox = (design: Design, { id }: DesignBox): Design => ({
  ...design,
  boxes: design.boxes.filter((box) => box.id !== id),
});

/** A page on which the signer has an equal box at that place gets no second one, which could not be clicked. */
export function copyToAllPages(design: Design, box: DesignBox, pages: Pages): Design {
  const source = { ...box, group: crypto.randomUUID() };
  const copies = pages
    .map((_, index) => keepInside({ ...source, id: crypto.randomUUID(), page: index + 1 }, pages))
    .filter((copy) => !design.boxes.some((one) => isSamePlace(one, copy)));
  return addBoxes(replaceBox(design, source), copies);
}

const isSamePlace = (one: DesignBox, other: DesignBox): boolean =>
  (['email', 'type', 'page'] as const).every((part) => one[part] === other[part]) &&
  Math.hypot(one.xPosition - other.xPosition, one.yPosition - other.yPosition) < 1;

/** Keeps this box and removes the others of its group. */
export function dissolveGroup(design: Design, kept: DesignBox): Design {
  const boxes = design.boxes.filter(({ id, group }) => id === kept.id || group !== kept.group);
  return replaceBox({ ...design, boxes }, { ...kept, group: undefined });
}

// --- Signing order ---

const hasOrder = (saved: readonly DraftSignature[]) => (saved[0]?.order ?? 0) > 0;

/** Whether somebody signs after somebody else. */
export const isOrdered = (saved: readonly DraftSignature[]): boolean =>
  hasOrder(saved) && saved.some(({ order }) => order !== saved[0]?.order);

/** The levels that the switch starts with. Signatories whom the saved order does not name join the last one. */
export function startingLevels(signatories: readonly string[], saved: readonly DraftSignature[]): Levels {
  if (!hasOrder(saved)) return [signatories, []];
  const count = Math.max(...saved.map(({ order = 0 }) => order));
  const orderOf = (email: string) => saved.find(({ emailAddress }) => emailAddress === email)?.order || count;
  const named = saved.map(({ emailAddress }) => emailAddress).filter((email) => signatories.includes(email));
  const everybody = [...new Set([...named, ...signatories])];
  return Array.from({ length: count }, (_, index) => everybody.filter((email) => orderOf(email) === index + 1));
}

/** `target` counts from 0. Returns the same levels if the signer is there already or there is no such level. */
export function moveToLevel(levels: Levels, email: string, target: number): Levels {
  if (!levels[target] || levels[target].includes(email)) return levels;
  return levels.map((level, index) => (index === target ? [...level, email] : level.filter((one) => one !== email)));
}

// --- Loading and saving ---

/** The saved boxes, with new ids. Those on a page that does not exist are left out. */
export function savedBoxes(saved: readonly DraftSignature[], pages: Pages): DesignBox[] {
  return saved.flatMap(({ emailAddress: email, placeholders = [] }) =>
    placeholders
      .filter((box) => hasPage(box, pages))
      .map(({ type, page, xPosition, yPosition }) =>
        keepInside({ id: crypto.randomUUID(), email, type, page, xPosition, yPosition }, pages),
      ),
  );
}

export function draftSignatures({ boxes, signers, levels }: Design): DraftSignature[] {
  const signatureOf = (emailAddress: string): DraftSignature => {
    const placeholders = boxes
      .filter(({ email }) => email === emailAddress)
      .map(({ id, type, xPosition, yPosition, page }) => ({ id, type, xPosition, yPosition, page }));
    return signers.includes(emailAddress) ? { emailAddress, placeholders } : { emailAddress };
  };
  if (!levels) return signers.map(signatureOf);
  return levels.flatMap((level, index) => level.map((email) => ({ ...signatureOf(email), order: index + 1 })));
}
