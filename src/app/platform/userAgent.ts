/** Tests for the running browser, by the name that it gives itself. */
const names = (pattern: RegExp) => () => pattern.test(navigator.userAgent);

export const isIE = names(/MSIE |Trident\/|Edge\//);
export const isEdge = names(/Edge?\//);
export const isFirefox = names(/Firefox/);
export const isChrome = (): boolean => names(/Chrome/)() && !isEdge();
/** Other browsers call themselves Safari too, but name Chrome beside it. */
export const isSafari = (): boolean => names(/Safari/)() && !names(/Chrome/)();
export const isMac = names(/Macintosh/i);
