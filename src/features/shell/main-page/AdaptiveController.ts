import { provide } from '#app/App';
import { vent } from '#base/bus';

declare module '#app/App' {
  interface Application {
    adaptiveController: AdaptiveController;
    /** Brings a container to the front where there is no room for it and its neighbours. */
    makePrimary(target: Element | string | undefined): void;
  }
}

/** Marks the containers that are not in front; the style sheet decides from which width on that hides them. */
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
