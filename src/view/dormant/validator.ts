/** A field's validation rules, each with its error message. */
export interface FieldRules {
  /** Selector of the field. */
  id: string;
  validation: { required?: string; email?: string };
  /** Set by `validator.isValid`. */
  isValid?: boolean;
  content?: string | undefined;
}

export const validator = {
  /** Whether the text contains an e-mail address. `isEmail` in `src/base` matches the whole text instead. */
  isEmail: (text: string): boolean => /\b[\w.%+-]+@[a-z\d.-]+\.[a-z]{2,}\b/i.test(text),
  isEmpty: (text: string): boolean => text === '',

  /** Validates the field's current value and puts the first failing rule's message in `content`. */
  isValid(field: FieldRules): boolean {
    const { value } = document.querySelector<HTMLInputElement>(field.id)!;
    const fails = { required: validator.isEmpty(value), email: !validator.isEmail(value) };
    const failed = (Object.keys(field.validation) as Array<keyof typeof fails>).find((rule) => fails[rule]);
    field.isValid = !failed;
    if (failed) validator.setToolTip(field, failed);
    return field.isValid;
  },

  setToolTip(field: FieldRules, rule: keyof FieldRules['validation']): void {
    field.content = field.validation[rule];
  },
};
