import type { tooltipsTracking as english } from '../en/tooltipsTracking';
import type { Translated } from '../Locale';

export const tooltipsTracking: Translated<typeof english> = {};
