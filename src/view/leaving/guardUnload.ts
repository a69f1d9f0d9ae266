import { App } from '#app/App';

/** Makes the browser ask before the page is left with unsaved text, until `signal` aborts. A sign-out is let through. */
export function guardUnload(isUnsaved: () => boolean, signal: AbortSignal): void {
  const onBeforeUnload = (event: Event) => {
    if (!App.isBetweenSessions && isUnsaved()) event.preventDefault();
  };
  window.addEventListener('beforeunload', onBeforeUnload, { signal });
}
