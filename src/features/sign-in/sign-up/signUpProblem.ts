import { StringUtils } from '#base/StringUtils';
import { Locale } from '#locale/Locale';

export interface SignUpFields {
  emailAddress: string;
  firstName: string;
  lastName: string;
  password: string;
  repeated: string;
  /** Shown only on portals with open registration. */
  company: string;
  isAgreed: boolean;
}

export interface SignUpProblem {
  text: string;
  field?: keyof SignUpFields;
}

/** Returns the first validation error, if any. Password rules are checked by the service. */
export function signUpProblem(fields: SignUpFields, hasTerms: boolean): SignUpProblem | undefined {
  const { emailAddress, password, repeated, isAgreed } = fields;
  const { Account } = Locale;
  const { NEW_PASSWORD_REQUIRED, NEW_CONFIRM_PASSWORD_REQUIRED, NEW_PASSWORD_REQUIRE_MATCH } =
    Account.PROMOTE_EMAIL_ALIAS;
  const checks: Array<[isFine: unknown, field: keyof SignUpFields, text: string]> = [
    [emailAddress, 'emailAddress', Account.EMAIL_REQUIRED],
    [StringUtils.isEmail(emailAddress), 'emailAddress', Account.EMAIL_INVALID],
    [fields.firstName, 'firstName', Account.FIRST_NAME_REQUIRED],
    [fields.lastName, 'lastName', Account.LAST_NAME_REQUIRED],
    [password, 'password', NEW_PASSWORD_REQUIRED],
    [repeated, 'repeated', NEW_CONFIRM_PASSWORD_REQUIRED],
    [password === repeated, 'repeated', NEW_PASSWORD_REQUIRE_MATCH],
    [isAgreed || !hasTerms, 'isAgreed', Account.TERMS_REQUIRED],
  ];
  const failed = checks.find(([isFine]) => !isFine);
  return failed && { field: failed[1], text: failed[2] };
}
