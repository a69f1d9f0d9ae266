/**
 * Dialog options that run `callback` however the user closes an alert. By itself, an alert's `callback` is only called
 * for the button.
 */
export const onAnyClose = (callback: () => void) => ({
  callback,
  closecallback: callback,
  escapecallback: callback,
});
