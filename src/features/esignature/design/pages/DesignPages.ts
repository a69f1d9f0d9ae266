/*
 * Draws a design's boxes and QR code into the page layers and turns pointer and key input there
 * into new designs. An edit derives a design from `controller.design` and passes it to
 * `controller.change`; pointer positions are first converted to page units and kept inside the
 * page. Nothing here calls `render` after an edit: the steps that follow, such as focusing the
 * box, count on the design and the layers being up to date when `change` returns. Designs and box
 * lists are compared by identity, so they must be replaced, not altered in place.
 */
import { html, nothing, render } from 'lit-html';
import { guard } from 'lit-html/directives/guard.js';
import { repeat } from 'lit-html/directives/repeat.js';
import { App } from '#app/App';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import {
  convertToPagePosition,
  getPlaceholderCssPosition,
  type Point,
  placeholderDimensions,
} from '#model/signing/geometry';
import { sortPlaceholders } from '#model/signing/signingRules';
import type { PageSurface } from '#widgets/PageSurface';
import { displayPosition, keepInside } from '../../boxes/boxLayout';
import {
  addBoxes,
  copyToAllPages,
  type Design,
  type DesignBox,
  dissolveGroup,
  putCode,
  removeBox,
  replaceBox,
} from '../Design';
import type { DnDController } from '../DnDController';
import type { EsignaturePlaceholderController } from '../EsignaturePlaceholderController';
import { freePlace } from '../freePlace';
import { type Corner, nextCorner } from '../qrCorners';
import './DesignPages.css';
import { type BoxActions, type BoxKind, boxPicture, designBox, designBoxName } from './designBox';
import { type PagePoint, pagePointAt, scaleOf, visibleMiddle } from './pagePoints';
import { qrcodeHint, qrcodePlaceholder } from './QrcodePlaceholder';

/** What the pages need of the design view. */
export interface PagesHost {
  readonly signatories: readonly string[];
  readonly dnd: DnDController;
  announce(text: string): void;
  /** Returns false if that tag cannot take the focus. */
  focusTag(kind: BoxKind): boolean;
}

type Step = Partial<PagePoint>;

/** What each key adds to a box's stored position, whose y grows upwards. */
const keySteps: Record<string, Step | undefined> = {
  ArrowLeft: { x: -1 },
  ArrowRight: { x: 1 },
  ArrowUp: { y: 1 },
  ArrowDown: { y: -1 },
  PageUp: { page: -1 },
  PageDown: { page: 1 },
};
/**
 * Multiplies x and y but not the page: Shift with PageDown still goes one page on.
 */
const shiftFactor = 10;

/**
 * The focus is set with `preventScroll`, so adding from a tag and moving by key call this to bring
 * the box into view. With 'nearest', a box that is already visible causes no scrolling.
 */
const showFocus = () => document.activeElement?.scrollIntoView({ block: 'nearest', inline: 'nearest' });

/** Renders a design into the layers of the preview's pages, and edits it there by pointer and keyboard. */
export class DesignPages implements BoxActions {
  readonly signatories: readonly string[];
  /** The design to which a click has just added its last box. Until it changes, a click on a free spot moves the box. */
  private justAdded: Design | undefined;
  /** The boxes before and after the QR code moved them aside. Until they change, they return when it moves on. */
  private aside: Record<'before' | 'now', Design['boxes']> | undefined;

  constructor(
    private readonly surface: PageSurface,
    private readonly controller: EsignaturePlaceholderController,
    private readonly host: PagesHost,
  ) {
    this.signatories = host.signatories;
    surface.scroller.addEventListener('click', (event) => this.onClick(event), { signal: surface.signal });
  }

  render(): void {
    const { pages } = this.surface;
    const { boxes, corner, hint } = this.controller.design;
    const qrCorner = App.portalPermissionsManager.isESignatureQrCodesEnabled && corner;
    // Pages count from 1, so a box on page 3 goes into list 2. A box whose page the preview lacks
    // is not drawn, but stays in the design.
    const boxesByPage = pages.map((): DesignBox[] => []);
    // The sorted order becomes the order in the DOM, and with it the order in which Tab reaches
    // the boxes.
    for (const box of sortPlaceholders(boxes)) boxesByPage[box.page - 1]?.push(box);

    pages.forEach((page, index) => {
      const isFirst = index === 0;
      // `guard` builds the template anew only for another box object or another name, so a box
      // altered in place would not be redrawn.
      const boxTemplate = (box: DesignBox) => guard([box, designBoxName(box)], () => designBox(box, page, this));
      // Keyed by id, a box keeps its element while others come and go. As long as there is a hint,
      // the code is drawn on the first page only.
      const layer = html`
        ${repeat(boxesByPage[index]!, ({ id }) => id, boxTemplate)}
        ${isFirst && hint ? qrcodeHint(hint === 'text', this.onSetLocation, this.onNextLocation) : nothing}
        ${qrCorner && (isFirst || !hint) ? qrcodePlaceholder(qrCorner, page) : nothing}`;
      render(layer, page.layer);
    });
  }

  // --- New boxes ---

  dragNew(event: PointerEvent, kind: BoxKind): void {
    // The id is made at the press, but the box joins the design only when it is dropped on a page.
    this.drag(event, { ...kind, id: crypto.randomUUID() }, true);
  }

  addInView(kind: BoxKind): void {
    // With no page point in the middle of the view, the box is centred on the top left corner of
    // page 1, where `keepInside` has to bring it back onto the page.
    const middle = visibleMiddle(this.surface) ?? { page: 1, x: 0, y: 0 };
    this.add(this.besideOthers(this.centred({ ...kind, id: crypto.randomUUID() }, middle)));
    showFocus();
    // Must follow `add`, since `onClick` looks for the very design object that holds the new box.
    this.justAdded = this.controller.design;
  }

  private onClick({ target, clientX, clientY }: MouseEvent): void {
    const { design } = this.controller;
    // The target must be the layer itself, so a click on a box or on the hint inside it does not
    // move anything.
    if (design !== this.justAdded || !this.surface.pages.some(({ layer }) => layer === target)) return;
    const point = pagePointAt(this.surface, { x: clientX, y: clientY });
    if (point) this.move(this.centred(design.boxes.at(-1)!, point));
  }

  // --- Placed boxes ---

  onPress(event: PointerEvent, box: DesignBox): void {
    // Safari gives a pressed button no focus, and the box's controls show only with it.
    (event.currentTarget as HTMLElement).focus({ preventScroll: true });
    this.drag(event, box, false);
  }

  onKeyDown(event: KeyboardEvent, box: DesignBox): void {
    const { key, shiftKey, altKey, ctrlKey, metaKey } = event;
    const step = keySteps[key];
    const isRemoval = key === 'Delete' || key === 'Backspace';
    // Shift is not tested here because it only enlarges the step. Combinations with the other
    // modifiers stay with the browser.
    if (altKey || ctrlKey || metaKey || !(step || isRemoval)) return;
    // Otherwise the arrow and page keys would scroll the view as well.
    event.preventDefault();
    if (step) this.nudge(box, step, shiftKey ? shiftFactor : 1);
    else this.remove(box);
  }

  private nudge(box: DesignBox, { x = 0, y = 0, page = 0 }: Step, factor: number): void {
    // Shift with ArrowUp takes a box from yPosition 200 to 200 + 1 * 10 = 210, which is higher on
    // the page.
    const position = { xPosition: box.xPosition + x * factor, yPosition: box.yPosition + y * factor };
    const moved = keepInside({ ...box, ...position, page: box.page + page }, this.surface.pages);
    // Within its page a box may be moved over another one, or it could not be steered past it. On
    // a different page it looks for a free place first.
    this.move(moved.page === box.page ? moved : this.besideOthers(moved));
    showFocus();
  }

  toggleAllPages(box: DesignBox): void {
    const { design } = this.controller;
    // The group decides the direction, not the state of the checkbox that was clicked.
    this.controller.change(box.group ? dissolveGroup(design, box) : copyToAllPages(design, box, this.surface.pages));
  }

  remove(box: DesignBox): void {
    this.controller.change(removeBox(this.controller.design, box));
    this.host.announce(fill(Locale.ESIGNATURE.DESIGN.BOX.REMOVED, { '{name}': designBoxName(box) }));
    // The focus would be lost with the removed element, so it goes to the tag for the same
    // signatory and type, or else to the scroller.
    if (!this.host.focusTag(box)) this.surface.scroller.focus({ preventScroll: true });
  }

  private drag(event: PointerEvent, box: Omit<DesignBox, 'page' | 'xPosition' | 'yPosition'>, isNew: boolean): void {
    const { pages, scroller } = this.surface;
    // Measured at the press, for the picture and for the grabbed offset: at scale 1.5, an offset
    // of 30 pixels is 20 page units. The drop point is measured afresh by `pagePointAt`.
    const scale = scaleOf(pages[0]!);
    this.host.dnd.press(event, {
      picture: boxPicture(box, scale, this.signatories),
      isHeldAtCorner: isNew,
      scroller,
      onDrop: (pointer, grabbed) => {
        const point = pagePointAt(this.surface, pointer);
        // A drop outside the visible pages leaves the design as it was and reports false to the
        // drag controller.
        if (!point) return false;
        const dropped = this.placed(box, point, { x: grabbed.x / scale, y: grabbed.y / scale });
        if (isNew) this.add(dropped);
        else this.move(dropped);
        return true;
      },
    });
  }

  /** The box with its own point `held` at this point of a page. */
  private placed(box: BoxKind & { id: string }, point: PagePoint, held: Point): DesignBox {
    const { pages } = this.surface;
    const page = pages[point.page - 1]!;
    const size = placeholderDimensions[box.type];
    // The point counts y down from the top edge, while a box stores a y that grows upwards, hence
    // the way through the CSS position.
    const { x, y } = convertToPagePosition(getPlaceholderCssPosition(point, size, page, held), size, page);
    return keepInside({ ...box, page: point.page, xPosition: x, yPosition: y }, pages);
  }

  private centred(box: BoxKind & { id: string }, point: PagePoint): DesignBox {
    // A box of 100 by 40 units would be held at (50, 20), so that its middle lies on the point.
    const { x, y } = placeholderDimensions[box.type];
    return this.placed(box, point, { x: x / 2, y: y / 2 });
  }

  /** On a page without a free place, the box stays where it is. */
  private besideOthers(box: DesignBox): DesignBox {
    return freePlace(box, this.controller.design, this.surface.pages) ?? box;
  }

  private add(box: DesignBox): void {
    this.controller.change(addBoxes(this.controller.design, [box]));
    this.focus(box);
  }

  private move(box: DesignBox): void {
    this.controller.change(replaceBox(this.controller.design, box));
    this.focus(box);
  }

  /**
   * Call it after the change: a new box, or one that went to another page, has its button only
   * once the layers are rendered. If no button is found, the place is still announced.
   */
  private focus(box: DesignBox): void {
    const page = this.surface.pages[box.page - 1]!;
    page.layer.querySelector<HTMLElement>(`[data-placeholder-id="${box.id}"] > button`)?.focus({ preventScroll: true });
    const { x, y } = displayPosition(box, page);
    const values = { '{name}': designBoxName(box), '{x}': `${x}`, '{y}': `${Math.round(y)}` };
    this.host.announce(fill(Locale.ESIGNATURE.DESIGN.BOX.PLACED, values));
  }

  // --- QR code ---

  toggleQrCode(): void {
    if (this.controller.design.corner) this.putCode(false, false);
    else this.putCode('tr', 'text');
  }

  putCorner(corner: Corner): void {
    const { hint, corner: previous } = this.controller.design;
    // With a hint open, a different corner reduces it to its buttons. The same corner leaves the
    // hint as it is, and a hint that is off stays off.
    this.putCode(corner, hint && corner !== previous ? 'buttons' : hint);
  }

  private putCode(corner: Design['corner'], hint: Design['hint']): void {
    const { design } = this.controller;
    // If the boxes are still those the last call left, start from the ones before it. A box pushed
    // from y 700 to 680 by one corner is thus back at 700 when the next corner is tried, instead
    // of drifting further each time. After any other edit of the boxes, the current ones are the
    // start.
    const boxes = design.boxes === this.aside?.now ? this.aside.before : design.boxes;
    // This is the imported `putCode`, which works on the design, not this method.
    this.controller.change({ ...putCode({ ...design, boxes }, corner, this.surface.pages), hint });
    // Read back from the controller, because the comparison above needs the array that the design
    // now holds.
    this.aside = { before: boxes, now: this.controller.design.boxes };
    if (corner) this.showCorner(corner);
  }

  private readonly onNextLocation = () => {
    // Without a corner, the step is counted from 'tl'.
    const corner = nextCorner[this.controller.design.corner || 'tl'];
    this.putCorner(corner);
    this.host.announce(Locale.ESIGNATURE.DESIGN.QRCODE_CORNERS[corner]);
  };

  private readonly onSetLocation = () => {
    // The focus moves out first, because the button that was pressed disappears with the hint.
    this.surface.scroller.focus({ preventScroll: true });
    this.controller.hideHint();
  };

  private showCorner(corner: Corner): void {
    const code = this.surface.pages[0]?.layer.querySelector('.qrcode-placeholder');
    code?.scrollIntoView({ block: corner.startsWith('t') ? 'start' : 'end', inline: 'nearest' });
  }
}
