import type { dashboard as english } from '../en/dashboard';
import type { Translated } from '../Locale';

export const dashboard: Translated<typeof english> = {};
