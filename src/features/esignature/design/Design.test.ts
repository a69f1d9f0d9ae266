import { expect, it } from 'vitest';
import { portrait } from '#model/signing/geometry';
import {
  addBoxes,
  copyToAllPages,
  type Design,
  type DesignBox,
  dissolveGroup,
  draftSignatures,
  removeBox,
  startingLevels,
} from './Design';
import { cornerPosition, storedCorner } from './qrCorners';

const box: DesignBox = { id: '1', email: 'a', type: 'Signature', page: 2, xPosition: 100, yPosition: 700 };
const design: Design = addBoxes({ boxes: [], signers: [], levels: false, corner: false, hint: false }, [box]);

it.each([
  [{}, [['a', 'b'], []]],
  [{ b: 1, a: 1 }, [['b', 'a']]],
  [{ a: 1, b: 3 }, [['a'], [], ['b']]],
  [{ a: 1, gone: 2 }, [['a'], ['b']]],
])('builds the levels from the saved orders %j', (orders, levels) => {
  const saved = Object.entries<number>(orders).map(([emailAddress, order]) => ({ emailAddress, order }));
  expect(startingLevels(['a', 'b'], saved)).toEqual(levels);
});

it('saves level numbers with their gaps, and an empty list for a signer whose last box was removed', () => {
  expect(draftSignatures({ ...removeBox(design, box), levels: [['b'], [], ['a']] })).toEqual([
    { emailAddress: 'b', order: 1 },
    { emailAddress: 'a', order: 3, placeholders: [] },
  ]);
});

it('keeps only the copy on which "Apply to all pages" is switched off', () => {
  const copied = copyToAllPages(design, box, [portrait, portrait, portrait]);
  expect(copied.boxes.map(({ page }) => page)).toEqual([2, 1, 3]);
  expect(dissolveGroup(copied, copied.boxes[2]!).boxes).toMatchObject([{ page: 3, group: undefined }]);
});

it('copies no box to a page that has it already, as after the design was saved and opened again', () => {
  const copied = copyToAllPages(design, box, [portrait, portrait, portrait]);
  const reopened = { ...copied, boxes: copied.boxes.map((one) => ({ ...one, group: undefined })) };
  expect(copyToAllPages(reopened, reopened.boxes[0]!, [portrait, portrait, portrait]).boxes).toHaveLength(3);
});

it.each([
  ['tr', 493, 707],
  ['tl', 0, 707],
  ['br', 493, 0],
  ['bl', 0, 20],
] as const)('stores the QR corner %s and reads it back', (corner, x, y) => {
  expect(cornerPosition(corner, portrait)).toEqual({ x, y });
  expect(storedCorner({ qrCodeXPosition: x, qrCodeYPosition: y })).toBe(corner);
});
