/**
 * Whether leaving the page now would lose a draft, an upload or other unsaved work. Check it before `App.reload()`: on a
 * phone, browsers and web views reload without asking.
 */
export const hasUnsavedWork = (): boolean =>
  globalThis.dispatchEvent?.(new Event('beforeunload', { cancelable: true })) === false;
