/** "here" is this page, "elsewhere" another window or device. */
export type Changer = 'here' | 'elsewhere' | 'both';

/**
 * Compares a record as it was loaded, as it is here, and as it is stored now. Returns the fields in which the last two
 * differ, with who has changed them. The caller brings the three into one form first, in the order of lists too.
 */
export function whoChanged<T extends object>(loaded: T, here: T, stored: T): Partial<Record<keyof T, Changer>> {
  const changed: Partial<Record<keyof T, Changer>> = {};
  for (const field of Object.keys({ ...here, ...stored }) as Array<keyof T>) {
    const [before, own, other] = [loaded, here, stored].map((record) => JSON.stringify(record[field]));
    if (own === other) continue;
    if (own === before) changed[field] = 'elsewhere';
    else changed[field] = other === before ? 'here' : 'both';
  }
  return changed;
}
