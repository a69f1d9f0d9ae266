/** Creates a test of the user agent string. */
const userAgentTest = (pattern: RegExp) => () => pattern.test(navigator.userAgent);

export const isIE = userAgentTest(/MSIE |Trident\/|Edge\//);
export const isEdge = userAgentTest(/Edge?\//);
export const isFirefox = userAgentTest(/Firefox/);
export const isChrome = (): boolean => userAgentTest(/Chrome/)() && !isEdge();
/** Chromium browsers also have "Safari" in their user agent string. */
export const isSafari = (): boolean => userAgentTest(/Safari/)() && !userAgentTest(/Chrome/)();
/** Safari's engine, which a mail program's pane may have too. */
export const isWebKit = (): boolean => userAgentTest(/AppleWebKit/)() && !userAgentTest(/Chrome/)();
export const isMac = userAgentTest(/Macintosh/i);
