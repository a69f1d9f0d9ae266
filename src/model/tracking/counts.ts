import { Locale } from '#locale/Locale';

/** "2 of 3". Never "4 of 3": the service may count a blind copy that the reader must not know of. */
export const countText = (count: number, total: number): string =>
  `${Math.min(count, total)}${Locale.Lists.TRACKING_DIVIDER}${total}`;

/** From 0 to 100, unrounded; 0 when the total is 0. */
export const getPercentageValue = (count: number, total: number): number => (total ? (100 * count) / total : 0);
