import { Locale } from '#locale/Locale';
import type { TrackingWheelItem } from './TrackingWheelItem';

const basic = ['sent', 'retrieved'] as const;
const all = [...basic, 'replied', 'forwarded', 'deleted', 'failed'] as const;

/** What a host page passes to get a row of wheels without making its items. */
export interface CountOptions {
  /** The percentage of each figure. Those left out get no wheel. */
  model: { [figure in (typeof all)[number]]?: number };
  /** True for large wheels. If left out, only the first two figures are shown. */
  detailsMode?: boolean;
  circleSize?: number;
  itemClassName?: string;
}

export function countItems({ model, detailsMode, circleSize, itemClassName = '' }: CountOptions): TrackingWheelItem[] {
  return (detailsMode === undefined ? basic : all).flatMap((id) => {
    const value = model[id];
    if (value === undefined) return [];
    const topTitle = Locale.Tracking[id.toUpperCase() as Uppercase<typeof id>];
    return { id, value, topTitle, circleSize: circleSize ?? (detailsMode ? 60 : 25), className: itemClassName };
  });
}
