import { render } from 'lit-html';
import { App } from '#app/App';
import { drawTooltip, type TooltipLook } from './drawTooltip';

export interface TooltipOptions extends TooltipLook {
  /** A tap opens the tooltip in any case. */
  trigger?: 'hover' | 'click';
  /** On phones the content stands at the end or the start of the element's parent while the element has the focus. */
  mobileInsertion?: 'append' | 'prepend';
}

/** Milliseconds for the pointer to get from the element into its tooltip. */
const patience = 150;
const inUse = ':hover, :focus-visible, :has(:focus-visible)';
const ends = new WeakMap<HTMLElement, () => void>();

/** Gives an element its tooltip, in place of the one it had. Returns what takes it away. */
function create(element: HTMLElement, options: TooltipOptions): () => void {
  const { trigger = 'hover', mobileInsertion } = options;
  const life = new AbortController();
  let box: HTMLElement | undefined;
  let openLife = new AbortController();

  const close = () => {
    openLife.abort();
    box?.remove();
    box = undefined;
  };
  const closeUnused = () => {
    setTimeout(() => [element, box].some((part) => part?.matches(inUse)) || close(), patience);
  };
  const open = () => {
    if (box) return;
    openLife = new AbortController();
    box = drawTooltip(element, options, openLife.signal, close);
    if (trigger === 'click') return;
    box.addEventListener('pointerleave', closeUnused);
    box.addEventListener('focusout', closeUnused);
  };
  const insert = () => {
    box = document.createElement('span');
    box.className = 'mobile-tooltip';
    render(options.content(), box);
    element.parentElement?.[mobileInsertion ?? 'append'](box);
  };

  const triggers = {
    click: { click: () => (box ? close() : open()) },
    hover: {
      pointerenter: ({ pointerType }: PointerEvent) => pointerType === 'mouse' && open(),
      pointerleave: closeUnused,
      focus: () => element.matches(':focus-visible') && open(),
      blur: closeUnused,
      click: open,
    },
    inline: { focus: insert, blur: close },
  };
  const chosen = triggers[mobileInsertion && App.platformInfo.isMobile ? 'inline' : trigger];
  for (const [name, handler] of Object.entries(chosen))
    element.addEventListener(name, handler as EventListener, { signal: life.signal });

  const end = () => {
    close();
    life.abort();
  };
  ends.get(element)?.();
  ends.set(element, end);
  return end;
}

export const tooltipFactory = { create };
