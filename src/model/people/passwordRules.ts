import type { PasswordManagement } from '#app/portal/portalSettings';
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';

export interface PasswordRule {
  name: 'uppercase-limit' | 'number-limit' | 'symbol-limit' | 'length-limit';
  text: string;
  isMet: boolean;
}

/** Checks a password against each of the portal's rules. Advisory only: the service enforces them. */
export function passwordRules(password: string, settings: PasswordManagement): PasswordRule[] {
  const { UPPER, NUMBER, SYMBOL, MIN_LENGTH, MAX_LENGTH, LENGTH } = Locale.Login.PASSWORD_MANAGEMENT;
  const {
    minimumCapitalCharacters = 0,
    minimumNumericCharacters = 0,
    minimumSymbols = 0,
    minimumPasswordLength: min = 0,
    maximumPasswordLength: max = 0,
  } = settings;
  const rules: PasswordRule[] = [];

  function count(name: PasswordRule['name'], text: string, signs: RegExp, least: number): void {
    const isMet = (password.match(signs)?.length ?? 0) >= least;
    if (least > 0) rules.push({ name, text: fill(text, { '%num%': least }), isMet });
  }

  count('uppercase-limit', UPPER, /[A-Z]/g, minimumCapitalCharacters);
  count('number-limit', NUMBER, /\d/g, minimumNumericCharacters);
  // accented letters count as symbols, matching the service
  count('symbol-limit', SYMBOL, /[^A-Za-z\d]/g, minimumSymbols);
  if (min > 0 || max > 0) {
    const text = max <= 0 ? MIN_LENGTH : min <= 0 ? MAX_LENGTH : LENGTH;
    const isMet = password.length >= min && (max <= 0 || password.length <= max);
    rules.push({ name: 'length-limit', text: fill(text, { '%num%': min || max, '%min%': min, '%max%': max }), isMet });
  }
  return rules;
}
