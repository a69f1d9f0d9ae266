/**
 * A request path whose values stay single segments, whatever they hold:
 * path`/labels/${guid}/messages/${message}`. A segment that would climb throws.
 */
export function path(texts: TemplateStringsArray, ...values: Array<string | number | boolean>): string {
  return texts.reduce((whole, text, index) => {
    const value = String(values[index - 1]);
    if (value === '.' || value === '..') throw new RangeError('A path segment may not be a dot segment');
    return whole + encodeURIComponent(value) + text;
  });
}
