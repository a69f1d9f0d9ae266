import type { signIn as english } from '../en/signIn';
import type { Translated } from '../Locale';

export const signIn: Translated<typeof english> = {};
