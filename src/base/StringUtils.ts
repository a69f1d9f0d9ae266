export const StringUtils = {
  /** The address with a scheme: "http://" stands in front of one without. */
  prefixURL: (address: string): string => (/^https?:\/\//i.test(address) ? address : `http://${address}`),

  /** Groups the digits of every number in a text: "1,234,567". */
  numberFormating: (text: string): string => text.replace(/\d(?=(?:\d{3})+(?!\d))/g, '$&,'),

  /** Whether something in the text is shaped like a tag. An address in angle brackets is not. */
  hasHtmlTag: (text: string): boolean => /<[\w\s="':;?#-/]+>/.test(text),

  /** Whether the text is an address that may sign in or register. `isEmail` is the test for recipients. */
  isEmail: (text: string): boolean =>
    /^(?:[^<>()[\]\\.,;:\s@"]+(?:\.[^<>()[\]\\.,;:\s@"]+)*|".+")@(?:\[\d{1,3}(?:\.\d{1,3}){3}\]|(?:[a-z\d-]+\.)+[a-z]{2,})$/i.test(
      text,
    ),
};
