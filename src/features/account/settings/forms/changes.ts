export type FormValues = Partial<Record<string, string | boolean>>;

/** The fields of `edited` that differ from `saved`, or that are `unsure`. A missing value equals "" and false. */
export function changes<Values extends FormValues>(
  saved: Values,
  edited: Values,
  unsure: readonly string[] = [],
): Partial<Values> {
  const isChanged = ([name, value]: [string, unknown]) =>
    unsure.includes(name) || (value || false) !== (saved[name] || false);
  return Object.fromEntries(Object.entries(edited).filter(isChanged)) as Partial<Values>;
}

export const isEmpty = (values: object): boolean => Object.keys(values).length === 0;
