import type { settings as english } from '../en/settings';
import type { Translated } from '../Locale';

export const settings: Translated<typeof english> = {};
