/** Template tag that URL-encodes each value as one path segment: path`/labels/${guid}/messages/${message}`. */
export const path = (texts: TemplateStringsArray, ...values: Array<string | number | boolean>): string =>
  String.raw({ raw: texts }, ...values.map(encodeURIComponent));
