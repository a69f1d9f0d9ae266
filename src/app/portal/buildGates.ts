/** The server builds that introduced features. "*" matches the rest of a version. */
export const versionLabel = {
  P4: '5.13.15327.1',
  P5: '5.15.15352.1',
  MARCH2016: '5.20.*',
  MAY2016: '5.30.*',
  JUNE2016: '5.40.*',
  EXTENSIONS: '6.52.*',
  RC4: '6.51.17003.1',
  RC5plus: '6.80.*',
  T7: '7.0',
} as const;

/**
 * Compares a build with a gate: older (-1), equal or matching (0), or newer (1). An unknown build counts as newer than
 * every gate.
 */
export function versionCompare(build: string | undefined, gate: string): -1 | 0 | 1 {
  if (!build) return 1;
  const gateParts = gate.split('.');
  for (const [index, part] of build.split('.').entries()) {
    const gatePart = gateParts[index];
    if (gatePart === undefined) return 1;
    if (gatePart === '*') return 0;
    const difference = numberOf(part) - numberOf(gatePart);
    if (difference !== 0) return difference < 0 ? -1 : 1;
  }
  return 0;
}

/** A non-numeric part sorts before any number. */
function numberOf(part: string): number {
  const number = Number.parseInt(part, 10);
  return Number.isNaN(number) ? -1 : number;
}
