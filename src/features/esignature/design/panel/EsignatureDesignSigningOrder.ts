/*
 * Renders the signing order as numbered levels of signer bubbles and lets a signer change level by
 * drag, click or key. All three ways end in `move`, which asks `moveToLevel` for new levels, hands
 * them to the host, then focuses the bubble and announces its place. The chosen signer and the
 * levels belong to the host, so the handlers work with the values of the render that made them.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import type { Point } from '#model/signing/geometry';
import { type Levels, moveToLevel } from '../Design';
import { contains, type DnDController } from '../DnDController';
import { signatoryName, signerStyle, visibleAddress } from '../signatory';

export interface OrderHost {
  readonly root: HTMLElement;
  readonly signatories: readonly string[];
  readonly dnd: DnDController;
  /** The next click on a level moves this signer there. */
  readonly chosenSigner: string | undefined;
  chooseSigner(email: string | undefined): void;
  announce(text: string): void;
  setLevels(levels: Levels): void;
}

const keySteps: Record<string, number | undefined> = { ArrowUp: -1, ArrowDown: 1 };

/**
 * Levels count from 0 in the code and from 1 for the user: index 0 is announced as level 1.
 */
const placeOf = (email: string, index: number) =>
  fill(Locale.ESIGNATURE.DESIGN.LEVEL_OF_SIGNER, { '{name}': signatoryName(email), '{level}': `${index + 1}` });

/** The levels of the signing order. A signatory's bubble moves by dragging, by a click on it and one on a level, or with Up and Down. */
export function esignatureDesignSigningOrder(levels: Levels, host: OrderHost): TemplateResult {
  const { root, signatories, chosenSigner } = host;
  // Queried at each call, because a change of the levels can replace the rows.
  const rows = () => [...root.querySelectorAll('.signing-level')];

  function move(email: string, target: number): boolean {
    const moved = moveToLevel(levels, email, target);
    // Getting the same array back means that nothing moved. The target can be -1, from a drop
    // beside the levels or from Up on the first one, and it is left to `moveToLevel` to judge it.
    if (moved === levels) return false;
    host.setLevels(moved);
    // Counts on the moved signer being the last in the new level, and on the rows being rendered
    // when `setLevels` returns.
    rows()[target]?.querySelector<HTMLElement>('.signer-bubble:last-child')?.focus();
    host.announce(placeOf(email, target));
    return true;
  }

  function bubble(email: string, index: number): TemplateResult {
    const style = signerStyle(email, signatories);
    const name = signatoryName(email);
    const levelAt = (pointer: Point) => rows().findIndex((row) => contains(row.getBoundingClientRect(), pointer));
    const onPress = (event: PointerEvent) =>
      host.dnd.press(event, {
        picture: html`<div class="signer-bubble line" .style=${style}>${name}</div>`,
        scroller: root.querySelector('.design-options')!,
        onDrop: (pointer) => move(email, levelAt(pointer)),
      });
    const onClick = (event: Event) => {
      // Not a click on the level around it
      event.stopPropagation();
      // A second click on the chosen bubble cancels the choice.
      host.chooseSigner(email === chosenSigner ? undefined : email);
    };
    const onKeyDown = (event: KeyboardEvent) => {
      const step = keySteps[event.key];
      if (!step) return;
      event.preventDefault();
      // Down on a signer at index 0 asks for index 1, the level shown as 2.
      move(email, index + step);
    };
    return html`
      <button
        class="signer-bubble line"
        title=${visibleAddress(email) ?? nothing}
        aria-label=${placeOf(email, index)}
        aria-describedby="design-level-keys"
        aria-pressed=${email === chosenSigner}
        .style=${style}
        @pointerdown=${onPress}
        @click=${onClick}
        @keydown=${onKeyDown}
      >${name}</button>`;
  }

  const onLevelClick = (index: number) => {
    if (!chosenSigner) return;
    // Ends the choice even if the signer is already on this level. `chosenSigner` was read at
    // render time, so it still holds the email for the move.
    host.chooseSigner(undefined);
    move(chosenSigner, index);
  };
  const row = (level: readonly string[], index: number) => html`
    <li class="signing-level" @click=${() => onLevelClick(index)}>
      <b>${index + 1}</b>
      <div>${level.map((email) => bubble(email, index))}</div>
    </li>`;
  // There can be as many levels as signatories: with three signers, the button stops adding at
  // three. `aria-disabled` does not block clicks, so the handler checks this too.
  const reachMaxLevel = levels.length >= signatories.length;
  return html`
    <ol id="esignatureSigningOrder">${levels.map(row)}</ol>
    <p id="design-level-keys" hidden>${Locale.ESIGNATURE.DESIGN.LEVEL_KEYS}</p>
    <button
      class="add-level btn btn-text icon-plus"
      aria-disabled=${reachMaxLevel}
      @click=${() => reachMaxLevel || host.setLevels([...levels, []])}
    >${Locale.ESIGNATURE.DESIGN.ADD_LEVEL}</button>`;
}
