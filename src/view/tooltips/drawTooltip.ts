import type { Placement } from '@floating-ui/dom';
import { html, nothing, render, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { Locale } from '#locale/Locale';
import { tellUnloaded } from '../onRefusal';

export interface TooltipLook {
  content(): TemplateResult;
  position?: Placement;
  /** Additional CSS classes. */
  theme?: string;
  /** Class of an icon before the content. */
  iconClass?: string;
  /** In pixels. */
  minWidth?: number;
  maxWidth?: number;
  /** On phones a button closes the tooltip. */
  responsive?: boolean;
}

let count = 0;

export const withIcon = ({ iconClass, content }: TooltipLook): TemplateResult => html`
  ${iconClass ? html`<span class="tooltip-icon ${iconClass}"></span>` : nothing}
  <div class="content">${content()}</div>`;

/**
 * Shows a tooltip beside `element` until `signal` aborts. Calls `close` when the user dismisses it. `draw` renders the
 * content again.
 */
export function drawTooltip(
  element: HTMLElement,
  look: TooltipLook,
  signal: AbortSignal,
  close: () => void,
): { box: HTMLElement; draw(): void } {
  const { position = 'top', theme = '', minWidth = 280, maxWidth = 300 } = look;
  const box = document.createElement('div');
  box.className = `tooltip tooltipster-Pelvor ${theme}`;
  box.style.minInlineSize = `${minWidth}px`;
  box.style.maxInlineSize = `${maxWidth}px`;
  box.role = 'tooltip';
  box.id = `tooltip-${++count}`;
  const ok = html`<button class="btn btn-primary" @click=${close}>${Locale.Notification.OK_BUTTON.toUpperCase()}</button>`;
  const draw = () => {
    render(
      html`
        ${withIcon(look)}
        ${look.responsive && App.platformInfo.isMobile ? ok : nothing}`,
      box,
    );
  };
  draw();

  // A popover renders above modal dialogs. It must be inside the dialog, because everything outside is inert.
  // Elsewhere it goes into the main landmark, where screen readers look for content.
  box.popover = 'manual';
  (element.closest('dialog, main') ?? document.body).append(box);
  box.showPopover({ source: element });
  trackPosition(element, box, position, signal, close).catch((error) => {
    close();
    tellUnloaded(error, { offlineBar: true });
  });

  const described = element.getAttribute('aria-describedby');
  element.setAttribute('aria-describedby', `${described ?? ''} ${box.id}`.trim());
  signal.addEventListener('abort', () => {
    if (box.contains(document.activeElement)) element.focus();
    box.remove();
    if (described === null) element.removeAttribute('aria-describedby');
    else element.setAttribute('aria-describedby', described);
  });

  const onPress = ({ target }: Event) => [element, box].some((part) => part.contains(target as Node)) || close();
  const onKey = (event: KeyboardEvent) => {
    if (event.key !== 'Escape') return;
    // Keeps an enclosing dialog open.
    event.preventDefault();
    event.stopPropagation();
    close();
  };
  window.addEventListener('pointerdown', onPress, { capture: true, signal });
  window.addEventListener('keydown', onKey, { capture: true, signal });
  return { box, draw };
}

/** Keeps the tooltip positioned at its element. The positioning library is loaded on first use. */
async function trackPosition(
  element: HTMLElement,
  box: HTMLElement,
  placement: Placement,
  signal: AbortSignal,
  close: () => void,
): Promise<void> {
  box.style.visibility = 'hidden';
  const { autoUpdate, computePosition, flip, offset, shift } = await import('@floating-ui/dom');
  if (signal.aborted) return;
  const place = async () => {
    if (element.getClientRects().length === 0) return close();
    const middleware = [offset(8), flip(), shift({ padding: 8 })];
    const { x, y } = await computePosition(element, box, { placement, strategy: 'fixed', middleware });
    Object.assign(box.style, { left: `${x}px`, top: `${y}px`, visibility: '' });
  };
  signal.addEventListener('abort', autoUpdate(element, box, place));
}
