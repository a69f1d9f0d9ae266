/** A part of an address as people read it. What they typed themselves, with a bare percent sign, stays as it is. */
export function decodeText(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
