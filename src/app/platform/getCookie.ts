/**
 * Splits on every "=", so a value ends at its second one: "pair=x=y" gives "x".
 */
export function getCookie(): Record<string, string> {
  const pairs = document.cookie.split(';').map((part) => part.split('='));
  return Object.fromEntries(
    pairs.flatMap(([name = '', value]) => (name.trim() && value !== undefined ? [[name.trim(), value.trim()]] : [])),
  );
}
