import type { sheet as english } from '../en/sheet';
import type { Translated } from '../Locale';

export const sheet: Translated<typeof english> = {};
