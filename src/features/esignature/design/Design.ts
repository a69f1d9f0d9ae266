// The design of one document, and the pure functions that change it.
import type { PageSize } from '#model/signing/geometry';
import { lastLevel } from '#model/signing/signingRules';
import type { DraftSignature, SignaturePlaceholder } from '#service/attachments/AttachmentRecord';
import { hasPage, isSamePlace, keepInside } from '../boxes/boxLayout';
import { freePlace } from './freePlace';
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
  /** Those that the switch starts with. */
  firstLevels: Levels;
  /** The QR code's corner; false without a code. */
  corner: Corner | false;
  /** The QR placement hint: with its explanation, with its buttons only, or hidden. */
  hint: 'text' | 'buttons' | false;
}

export const emptyDesign: Design = {
  boxes: [],
  signers: [],
  levels: false,
  firstLevels: [],
  corner: false,
  hint: false,
};

type Pages = readonly PageSize[];

export interface DesignedDocument {
  guid: string;
  /** The addresses in the message's To field. */
  signatories: readonly string[];
  pages: Pages;
}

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

/**
 * Repeats the box at the same place of every other page, or the nearest free one. A page that has an equal box there
 * gets no second one: as the service stores no groups, it may be a copy of an earlier session. It joins the group.
 */
export function copyToAllPages(design: Design, box: DesignBox, pages: Pages): Design {
  const source = { ...box, group: crypto.randomUUID() };
  const others = pages.map((_, index) => index + 1).filter((page) => page !== box.page);
  return others.reduce((copied, page) => copyToPage(copied, { ...source, page }, pages), replaceBox(design, source));
}

const isEqualBox = (one: DesignBox, other: DesignBox): boolean =>
  one.email === other.email && one.type === other.type && isSamePlace(one, other);

function copyToPage(design: Design, box: DesignBox, pages: Pages): Design {
  const isEqual = (one: DesignBox, copy: DesignBox) => !one.group && isEqualBox(one, copy);
  const copy = freePlace(keepInside({ ...box, id: crypto.randomUUID() }, pages), design, pages, isEqual);
  if (!copy) return design;
  const equal = design.boxes.find((one) => isEqual(one, copy));
  return equal ? replaceBox(design, { ...equal, group: box.group }) : addBoxes(design, [copy]);
}

/** Keeps this box and removes the others of its group. */
export function dissolveGroup(design: Design, kept: DesignBox): Design {
  const boxes = design.boxes.filter(({ id, group }) => id === kept.id || group !== kept.group);
  return replaceBox({ ...design, boxes }, { ...kept, group: undefined });
}

/** Puts the QR code into this corner of every page. The boxes there move aside. */
export function putCode(design: Design, corner: Corner | false, pages: Pages): Design {
  const isUnderCode = (box: DesignBox) => freePlace(box, { boxes: [], corner }, pages) !== box;
  const moveAside = (moved: Design, box: DesignBox) => replaceBox(moved, freePlace(box, moved, pages) ?? box);
  return design.boxes.filter(isUnderCode).reduce(moveAside, { ...design, corner });
}

// --- Signing order ---

const hasOrder = (saved: readonly DraftSignature[]) => (saved[0]?.order ?? 0) > 0;

/** Whether somebody signs after somebody else. */
export const isOrdered = (saved: readonly DraftSignature[]): boolean =>
  hasOrder(saved) && saved.some(({ order }) => order !== saved[0]?.order);

/** The levels that the switch starts with. Signatories whom the saved order does not name join the last one. */
export function startingLevels(signatories: readonly string[], saved: readonly DraftSignature[]): Levels {
  if (!hasOrder(saved)) return [signatories, []];
  const count = lastLevel(saved);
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

/** Signers whom no level names join the last one. */
function withSigners(levels: Levels, boxes: readonly DesignBox[]): Levels {
  const newcomers = new Set(boxes.map(({ email }) => email).filter((email) => !levels.flat().includes(email)));
  return levels.map((level, index) => (index === levels.length - 1 ? [...level, ...newcomers] : level));
}

// --- Loading and saving ---

/** The saved boxes, with new ids. Those on a page that does not exist are left out. */
export function savedBoxes(saved: readonly DraftSignature[], pages: Pages, corner: Corner | false): DesignBox[] {
  const boxes = saved.flatMap(({ emailAddress: email, placeholders = [] }) =>
    placeholders
      .filter((box) => hasPage(box, pages))
      .map(({ type, page, xPosition, yPosition }): DesignBox => {
        return { id: crypto.randomUUID(), email, type, page, xPosition, yPosition };
      }),
  );
  const isInside = (box: DesignBox) => isSamePlace(box, keepInside(box, pages));
  const placed = boxes.filter(isInside);
  for (const box of boxes.filter((one) => !isInside(one))) {
    const pushed = keepInside(box, pages);
    placed.push(freePlace(pushed, { boxes: placed, corner }, pages) ?? pushed);
  }
  return placed;
}

/**
 * Takes over what another window has changed: that in which `stored`, the design as it is now, differs from both designs
 * in `known`, which this window has loaded and sent last. Where both have changed the order or the corner, this window
 * wins.
 */
export function followOtherWindow(
  design: Design,
  known: readonly Design[],
  stored: Design,
  { signatories, pages }: DesignedDocument,
): Design {
  const isIn = (box: DesignBox) => (one: Design) => one.boxes.some((other) => isEqualBox(other, box));
  const kept = design.boxes.filter((box) => isIn(box)(stored) || !known.every(isIn(box)));
  const added = stored.boxes.filter((box) => ![design, ...known].some(isIn(box)));

  // a level that nobody is in changes nothing
  const orderOf = ({ levels }: Design) =>
    (levels || [signatories])
      .map((level) => signatories.filter((email) => level.includes(email)).join())
      .filter(Boolean)
      .join(';');
  const isNewer = (textOf: (one: Design) => string) => {
    const [here, there, ...others] = [design, stored, ...known].map(textOf);
    return here === others[0] && !others.includes(there!);
  };
  const { levels } = isNewer(orderOf) ? stored : design;
  const { corner } = isNewer((one) => `${one.corner}`) ? stored : design;
  if (kept.length === design.boxes.length && added.length === 0 && levels === design.levels && corner === design.corner)
    return design;

  const place = (merged: Design, box: DesignBox) => addBoxes(merged, [freePlace(box, merged, pages) ?? box]);
  const merged = { ...design, boxes: kept, levels: levels && withSigners(levels, [...kept, ...added]) };
  return added.reduce(place, corner === design.corner ? merged : putCode(merged, corner, pages));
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
