export type FormValues = Partial<Record<string, string | boolean>>;

/** The fields of `edited` that differ from `saved`. A missing value equals "" and false. */
export function changes<Values extends FormValues>(saved: Values, edited: Values): Partial<Values> {
  const differing = Object.entries(edited).filter(([name, value]) => (value || false) !== (saved[name] || false));
  return Object.fromEntries(differing) as Partial<Values>;
}

export const isEmpty = (values: object): boolean => Object.keys(values).length === 0;
