import { render, type TemplateResult } from 'lit-html';
import { App } from '#app/App';
import { deviceDialogs } from '#app/platform/deviceBridge';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { ServiceUser } from '#service/user/ServiceUser';
import { cancelEvent } from '#view/cancelEvent';

/** A template and the locale section to render it with. */
interface AppliedTemplate<Texts = unknown> {
  content(texts: Texts): TemplateResult;
  /** The element, or its selector. */
  container: Element | string;
  textpack: Texts;
  /** Clears the whole container. By default, only the template's previous output is removed. */
  replace?: boolean;
}

declare module '#app/App' {
  interface Application {
    View: typeof View;
  }
}

declare module '#base/bus' {
  interface AppEvents {
    /** Calls `View.clearEvent`. Nothing in the application publishes it. */
    'clear:event': [event?: Event];
    /** Calls `View.applyTemplate`. Nothing in the application publishes it. */
    'view:apply:template': [template: AppliedTemplate<never>];
    /** Calls `View.alert`. Nothing in the application publishes it. */
    'view:alert': [text: string, callback?: () => void, title?: string, buttonName?: string];
  }
}

/** What the user cancels from the loader: a request, or a function that receives another to hide the loader. */
export type CancelTarget = { abort(): void } | ((hide: () => void) => void);

/** The bus context of the loader's Back button. */
const cancelling = {};

/** Page-level helpers for screens: templates, dialogs and the loader. */
export const View = {
  /** Starts the legacy page interface on top of the main page. The caller must destroy it. */
  initialize: async () => new (await import('../legacy/LegacyPages')).LegacyPages(View),

  /** Safe to call repeatedly: it never subscribes twice. */
  initBinding(): void {
    vent.on('clear:event', View.clearEvent, View);
    vent.on('view:apply:template', View.applyTemplate, View);
    vent.on('view:alert', View.alert, View);
  },

  clearEvent: (event?: Event): void => cancelEvent(event),

  applyTemplate<Texts>({ content, container, textpack, replace }: AppliedTemplate<Texts>): void {
    const place = typeof container === 'string' ? document.querySelector(container) : container;
    const drawn = document.createElement('div');
    render(content(textpack), drawn);
    if (replace) place?.replaceChildren();
    const classes = [...(drawn.firstElementChild?.classList ?? [])].map((name) => `.${CSS.escape(name)}`).join('');
    if (classes) for (const earlier of place?.querySelectorAll(classes) ?? []) earlier.remove();
    place?.append(...drawn.childNodes);
  },

  /** Uses the device's native dialog if available. */
  alert(text: string, callback?: () => void, title?: string, buttonName?: string): void {
    const dialogs = deviceDialogs();
    if (dialogs) dialogs.alert(text, callback, title, buttonName);
    else vent.pub('alert:event', { text, title, callback });
  },

  confirm(text: string, callback: (isConfirmed: boolean) => void, title?: string, buttonNames?: string[]): void {
    const dialogs = deviceDialogs();
    if (dialogs) dialogs.confirm(text, (button) => callback(button === 1), title, buttonNames);
    else vent.pub('confirm:event', { text, title, callback });
  },

  /**
   * The loader's Back button hides it. With a request as `target`, it also aborts the request and then calls `callback`.
   * A function as `target` is called instead, and hides the loader itself.
   */
  showLoading(text: string, target?: CancelTarget, callback?: () => void): void {
    vent.destroy(cancelling);
    vent.pub('show:main:page:loader', text, { class: 'show-cancel-btn' });
    const onCancel = () => {
      if (typeof target === 'function') return void target(View.hideLoading);
      target?.abort();
      View.hideLoading();
      if (target) callback?.();
    };
    vent.on('cancel:download:attachment:xhr', onCancel, cancelling);
  },

  /** During a redirect the loader stays until the next page loads. */
  hideLoading(): void {
    vent.destroy(cancelling);
    if (!App.redirecting) vent.pub('hide:main:page:loader');
  },

  /** The display name of the signed-in user's group. */
  userGroupName(): string {
    const { name, type } = ServiceUser.Data.settings?.userGroup ?? {};
    const { PRO_USER, GUEST_USER } = Locale.ViewMessage;
    return name || (type === 'Professional' ? PRO_USER : GUEST_USER);
  },
};
