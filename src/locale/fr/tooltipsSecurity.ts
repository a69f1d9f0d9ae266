import type { tooltipsSecurity as english } from '../en/tooltipsSecurity';
import type { Translated } from '../Locale';

export const tooltipsSecurity: Translated<typeof english> = {};
