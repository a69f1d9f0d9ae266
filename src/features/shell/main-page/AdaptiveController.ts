import { provide } from '#app/App';
import { vent } from '#base/bus';

declare module '#app/App' {
  interface Application {
    adaptiveController: AdaptiveController;
    /** Shows this container instead of its siblings when the viewport is too narrow for all of them. */
    makePrimary(target: Element | string | undefined): void;
  }
}

/** Sets `hide-adaptive` on all but the primary container. The CSS decides at which widths that class hides them. */
export class AdaptiveController {
  constructor() {
    vent.on('make:primary', bringToFront, this);
    provide({ adaptiveController: this, makePrimary: (target) => vent.pub('make:primary', target) });
  }

  destroy(): void {
    vent.destroy(this);
  }
}

function bringToFront(target: Element | string | undefined): void {
  const chosen = typeof target === 'string' ? document.querySelector(target) : target;
  if (!chosen) return;
  for (const container of chosen.parentElement?.children ?? [])
    if (container.classList.contains('module-container'))
      container.classList.toggle('hide-adaptive', container !== chosen);
  for (const shown of [chosen, ...chosen.children]) shown.classList.remove('hide-adaptive');
}
