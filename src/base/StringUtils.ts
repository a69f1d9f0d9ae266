export const StringUtils = {
  /** Prepends "http://" unless the URL has an http(s) scheme. */
  prefixURL: (address: string): string => (/^https?:\/\//i.test(address) ? address : `http://${address}`),

  /** Groups the digits of every number in a text: "1,234,567". */
  numberFormating: (text: string): string => text.replace(/\d(?=(?:\d{3})+(?!\d))/g, '$&,'),

  /** Whether the text contains something like an HTML tag. An e-mail address in angle brackets does not count. */
  hasHtmlTag: (text: string): boolean => /<[\w\s="':;?#-/]+>/.test(text),

  /** Validates an address for sign-in or registration. For recipients, use `isEmail` from isEmail.ts. */
  isEmail: (text: string): boolean =>
    /^(?:[^<>()[\]\\.,;:\s@"]+(?:\.[^<>()[\]\\.,;:\s@"]+)*|".+")@(?:\[\d{1,3}(?:\.\d{1,3}){3}\]|(?:[a-z\d-]+\.)+[a-z]{2,})$/i.test(
      text,
    ),
};
