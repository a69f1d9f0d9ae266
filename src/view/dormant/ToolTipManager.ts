import { html } from 'lit-html';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { drawTooltip } from '../tooltips/drawTooltip';
import { type FieldRules, validator } from './validator';

export interface FieldHint extends FieldRules {
  page: string;
  /** The hint, as plain text. */
  content: string | undefined;
  theme?: string;
  iconClass?: string;
  /** On phones, puts the hint after the field instead of before it. */
  insertion?: 'append';
}

declare module '#base/bus' {
  interface AppEvents {
    /** Removes the hints of a page's fields. */
    'remove:tool:tips:event': [page: string];
  }
}

/** Milliseconds for which a validation error shows. */
const errorDuration = 3000;

/** Shows a field's hint while it has the focus, and its validation error when it loses it. */
export class ToolTipManager {
  /** The managed fields, by selector. */
  private readonly elements = new Map<string, { page: string; dispose(): void }>();

  constructor() {
    vent.on('remove:tool:tips:event', this.onRemoveToolTips, this);
  }

  manage(hint: FieldHint): void {
    this.unManage(hint.id);
    const field = document.querySelector<HTMLElement>(hint.id);
    if (!field) return;
    const listeners = new AbortController();
    const { signal } = listeners;
    let hide = () => {};

    const onFocus = () => {
      hide();
      if (!hint.isValid) hide = showHint(field, hint);
    };
    const onBlur = () => {
      hide();
      if (validator.isValid(hint)) return;
      hide = showHint(field, { ...hint, theme: 'error' });
      setTimeout(hide, errorDuration);
    };
    field.addEventListener('focus', onFocus, { signal });
    field.addEventListener('blur', onBlur, { signal });
    signal.addEventListener('abort', () => hide());
    this.elements.set(hint.id, { page: hint.page, dispose: () => listeners.abort() });
  }

  unManage(id: string): void {
    this.elements.get(id)?.dispose();
    this.elements.delete(id);
  }

  onRemoveToolTips(page: string): void {
    for (const [id, element] of this.elements) if (element.page === page) this.unManage(id);
  }

  destroy(): void {
    vent.destroy(this);
    for (const id of this.elements.keys()) this.unManage(id);
  }
}

/** Returns a function that removes the hint. */
function showHint(field: HTMLElement, { content = '', theme = '', iconClass = '', insertion }: FieldHint): () => void {
  if (App.platformInfo.isMobile) {
    const inline = Object.assign(document.createElement('span'), { textContent: content });
    inline.className = `mobile-tooltip ${theme} ${iconClass}`;
    field.insertAdjacentElement(insertion === 'append' ? 'afterend' : 'beforebegin', inline);
    return () => inline.remove();
  }
  const shown = new AbortController();
  const hide = () => {
    shown.abort();
    box.remove();
  };
  const position = document.body.clientWidth <= 1280 ? 'top' : 'right';
  const look = { content: () => html`${content}`, position, theme, iconClass, maxWidth: 350 } as const;
  const { box } = drawTooltip(field, look, shown.signal, hide);
  return hide;
}
