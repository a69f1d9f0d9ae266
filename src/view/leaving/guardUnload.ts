import { App } from '#app/App';

/** Makes the browser ask before the page is left with unsaved text, until `signal` aborts. A sign-out is let through. */
export function guardUnload(isUnsaved: () => boolean, signal: AbortSignal): void {
  const onBeforeUnload = (event: Event) => {
    if (!App.isBetweenSessions && isUnsaved()) event.preventDefault();
  };
  window.addEventListener('beforeunload', onBeforeUnload, { signal });
}

/**
 * Whether leaving the page now would lose a draft, an upload or other unsaved work. Check it before `App.reload()`: on a
 * phone, browsers and web views reload without asking.
 */
export const hasUnsavedWork = (): boolean => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
