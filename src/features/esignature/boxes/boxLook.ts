/*
 * Turns a box's type into its CSS classes, its visible caption and its spoken name, with both
 * texts from the locale. Every type but `Signature` counts as initials. Importing it also loads
 * the boxes' style sheet.
 */
import { fill } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import type { BoxType } from './boxLayout';
import './boxes.css';

export const boxClass = (type: BoxType): string =>
  `esignaturePlaceholder on-page ${type === 'Signature' ? 'signature' : 'initial'}`;

/** The caption above a box. */
export function boxCaption(type: BoxType): string {
  const { PLACEHOLDER, INITIAL } = Locale.ESIGNATURE.DESIGN;
  return type === 'Signature' ? PLACEHOLDER.SIGN_HERE : INITIAL;
}

/** "Signature, page 2", for screen readers. */
export function boxName({ type, page }: { type: BoxType; page: number }): string {
  const { SIGNATURE_ON_PAGE, INITIALS_ON_PAGE } = Locale.ESIGNATURE.DESIGN.BOX;
  return fill(type === 'Signature' ? SIGNATURE_ON_PAGE : INITIALS_ON_PAGE, { '{page}': `${page}` });
}
