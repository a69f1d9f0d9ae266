/** Like `decodeURIComponent`, but returns malformed input, such as a bare "%", unchanged. */
export function decodeText(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
