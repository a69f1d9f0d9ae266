import { isEmail } from '#base/isEmail';

/** The link for what the user typed: `http(s):` or `mailto:`, otherwise undefined. A bare host gets "https://". */
export function linkAddress(typed: string): string | undefined {
  const text = typed.trim();
  if (/^mailto:\S+$/i.test(text)) return text;
  if (isEmail(text)) return `mailto:${text}`;
  // Digits after the colon are a port.
  const hasScheme = /^[a-z][a-z\d+.-]*:(?!\d)/i.test(text);
  const address = hasScheme ? text : `https://${text}`;
  return /^https?:\/\/[^\s/]+(\/.*)?$/i.test(address) && URL.canParse(address) ? address : undefined;
}
