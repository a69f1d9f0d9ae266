/** A request path whose values stay single segments, whatever they hold: path`/labels/${guid}/messages/${message}`. */
export const path = (texts: TemplateStringsArray, ...values: Array<string | number | boolean>): string =>
  String.raw({ raw: texts }, ...values.map(encodeURIComponent));
