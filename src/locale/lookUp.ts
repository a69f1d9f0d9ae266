/** Looks up an own property by a runtime key: `lookUp(Locale.TimelineTracking, type)`. */
export function lookUp<T extends object>(record: T, key: string | number): T[keyof T] | undefined {
  return Object.hasOwn(record, key) ? record[key as keyof T] : undefined;
}
