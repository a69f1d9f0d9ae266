/*
 * Checks the pure functions of `Design` on small fixtures and on random editing sessions. They
 * return new designs and leave their input alone, so several tests can share `design`. Saving
 * needs no service here: `reopen` turns a design into draft signatures and loads the boxes back
 * from those. The random test measures overlaps with its own arithmetic instead of asking
 * `freePlace`.
 */
import fc from 'fast-check';
import { expect, it } from 'vitest';
import { landscape, type PageSize, placeholderDimensions, portrait } from '#model/signing/geometry';
import { keepInside } from '../boxes/boxLayout';
import {
  addBoxes,
  copyToAllPages,
  type Design,
  type DesignBox,
  dissolveGroup,
  draftSignatures,
  emptyDesign,
  putCode,
  removeBox,
  savedBoxes,
  startingLevels,
} from './Design';
import { freePlace } from './freePlace';
import { cornerPosition, storedCorner } from './qrCorners';

/**
 * On the middle one of three pages, so that copying has to fill a page before it and one after it.
 */
const box: DesignBox = { id: '1', email: 'a', type: 'Signature', page: 2, xPosition: 100, yPosition: 700 };
const design = addBoxes(emptyDesign, [box]);

/** The design as it appears after it was saved and opened again. */
const reopen = (current: Design, pages: PageSize[]) => {
  // Only the corner is carried over directly. The boxes come back with new ids and without groups.
  const { corner } = current;
  return addBoxes({ ...emptyDesign, corner }, savedBoxes(draftSignatures(current), pages, corner));
};

type Place = Pick<DesignBox, 'page' | 'xPosition' | 'yPosition'> & { type: keyof typeof placeholderDimensions };

function areOverlapping(one: Place, other: Place): boolean {
  const [size, otherSize] = [placeholderDimensions[one.type], placeholderDimensions[other.type]];
  // Boxes that merely share an edge count as beside each other, hence `<=`.
  const isBeside =
    one.xPosition + size.x <= other.xPosition ||
    other.xPosition + otherSize.x <= one.xPosition ||
    one.yPosition + size.y <= other.yPosition ||
    other.yPosition + otherSize.y <= one.yPosition;
  return one.page === other.page && !isBeside;
}

// Without saved orders everybody is in level 1 and level 2 is empty. An unused order keeps its
// empty level. In the last row `gone` is no signatory but still makes level 2 exist, which `b`,
// having no order, joins.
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
  // `b` never had a box and gets no `placeholders` at all. `a` stays in `signers` after the
  // removal, so its empty list is saved.
  expect(draftSignatures({ ...removeBox(design, box), levels: [['b'], [], ['a']] })).toEqual([
    { emailAddress: 'b', order: 1 },
    { emailAddress: 'a', order: 3, placeholders: [] },
  ]);
});

it('keeps only the copy on which "Apply to all pages" is switched off', () => {
  const copied = copyToAllPages(design, box, [portrait, portrait, portrait]);
  // The source keeps its position in the list and the copies are appended, hence 2, 1, 3.
  expect(copied.boxes.map(({ page }) => page)).toEqual([2, 1, 3]);
  expect(dissolveGroup(copied, copied.boxes[2]!).boxes).toMatchObject([{ page: 3, group: undefined }]);
});

it('takes "Apply to all pages" back after the design was saved and opened again', () => {
  const pages = [portrait, portrait, portrait];
  const reopened = reopen(copyToAllPages(design, box, pages), pages);
  // Starts from the copy on page 1. The equal boxes on pages 2 and 3 join its group; adding new
  // ones would make five boxes.
  const copied = copyToAllPages(reopened, reopened.boxes[1]!, pages);
  expect(copied.boxes).toHaveLength(3);
  expect(dissolveGroup(copied, copied.boxes[0]!).boxes).toHaveLength(1);
});

it('never puts or pushes a box onto another one or under the QR code, however often the design is saved and opened again', () => {
  // Mixed sizes force copies to be moved inside smaller pages, and the fractional one tests the
  // rounding down in `keepInside`.
  const size = fc.constantFrom(portrait, landscape, { width: 300, height: 400 }, { width: 841.89, height: 595.28 });
  // Reaches past the edges on purpose, as `page` below may exceed the number of pages.
  const coordinate = fc.integer({ min: -50, max: 900 });
  const asked = fc.record({
    email: fc.constantFrom('a', 'b'),
    type: fc.constantFrom('Signature', 'Initials'),
    page: fc.integer({ min: 1, max: 4 }),
    xPosition: coordinate,
    yPosition: coordinate,
  });
  const toggled = fc.nat();
  const corner = fc.constantFrom<Array<Design['corner']>>('tl', 'tr', 'bl', 'br', false);
  const session = fc.array(fc.oneof(asked, toggled, corner), { maxLength: 6 });
  const sessions = fc.array(session, { minLength: 1, maxLength: 3 });

  const place = (current: Design, change: number | Design['corner'] | Omit<DesignBox, 'id'>, pages: PageSize[]) => {
    // The kind of value tells the change: a corner or `false` moves or removes the code, an object
    // adds a box, a number picks an existing one.
    if (change === false || typeof change === 'string') return putCode(current, change, pages);
    if (typeof change !== 'number') {
      // Without a free place the box is not added and the design stays as it is.
      const added = freePlace(keepInside({ ...change, id: crypto.randomUUID() }, pages), current, pages);
      return added ? addBoxes(current, [added]) : current;
    }
    // With 3 boxes, 7 picks index 1. With none, the remainder is `NaN` and nothing is chosen.
    const chosen = current.boxes[change % current.boxes.length];
    if (!chosen) return current;
    return chosen.group ? dissolveGroup(current, chosen) : copyToAllPages(current, chosen, pages);
  };

  fc.assert(
    fc.property(fc.array(size, { minLength: 1, maxLength: 4 }), sessions, (pages, sessions) => {
      let current = emptyDesign;
      for (const changes of sessions) {
        for (const change of changes) current = place(current, change, pages);
        // Taken before reopening, which must not lose a box.
        const { length } = current.boxes;
        current = reopen(current, pages);
        expect(current.boxes).toHaveLength(length);
      }
      const codes = pages.flatMap((size, index): Place[] => {
        if (!current.corner) return [];
        const { x: xPosition, y: yPosition } = cornerPosition(current.corner, size);
        return [{ type: 'qrcode', page: index + 1, xPosition, yPosition }];
      });
      for (const one of current.boxes) {
        expect(keepInside(one, pages)).toEqual(one);
        // Leaves out the box itself by identity, so a second box at the very same place still
        // counts as an overlap.
        expect([...codes, ...current.boxes].filter((other) => other !== one && areOverlapping(one, other))).toEqual([]);
      }
    }),
  );
});

it('keeps saved boxes apart that lie beyond the edge of their page', () => {
  // Both are pulled down to 582, the highest place inside the page. The first stays there and the
  // second has to move on to 538.
  const placeholders = [700, 750].map((yPosition) => ({ ...box, page: 1, yPosition }));
  const [upper, lower] = savedBoxes([{ emailAddress: 'a', placeholders }], [landscape], false);
  expect([upper, lower]).toMatchObject([{ yPosition: 582 }, { yPosition: 538 }]);
});

// The stored y grows upwards: the top corners have 707, the bottom ones 0 and 20.
it.each([
  ['tr', 493, 707],
  ['tl', 0, 707],
  ['br', 493, 0],
  ['bl', 0, 20],
] as const)('stores the QR corner %s and reads it back', (corner, x, y) => {
  expect(cornerPosition(corner, portrait)).toEqual({ x, y });
  expect(storedCorner({ qrCodeXPosition: x, qrCodeYPosition: y })).toBe(corner);
});
