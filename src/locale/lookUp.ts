/** What a record holds under a key that comes from data, or undefined: `lookUp(Locale.TimelineTracking, type)`. */
export function lookUp<T extends object>(record: T, key: string | number): T[keyof T] | undefined {
  return Object.hasOwn(record, key) ? record[key as keyof T] : undefined;
}
