/** A field with the rules for its value, and the text that each rule shows when it fails. */
export interface FieldRules {
  /** Selector of the field. */
  id: string;
  validation: { required?: string; email?: string };
  /** Set by the check. */
  isValid?: boolean;
  content?: string | undefined;
}

export const validator = {
  /** Whether an address stands somewhere in the text. `isEmail` of `src/base` looks at the whole text. */
  isEmail: (text: string): boolean => /\b[\w.%+-]+@[a-z\d.-]+\.[a-z]{2,}\b/i.test(text),
  isEmpty: (text: string): boolean => text === '',

  /** Checks the field's value now, and leaves the text of the first rule that fails in `content`. */
  isValid(field: FieldRules): boolean {
    const { value } = document.querySelector<HTMLInputElement>(field.id)!;
    const fails = { required: validator.isEmpty(value), email: !validator.isEmail(value) };
    const failed = (Object.keys(field.validation) as Array<keyof typeof fails>).find((rule) => fails[rule]);
    field.isValid = !failed;
    if (failed) field.content = field.validation[failed];
    return field.isValid;
  },
};
