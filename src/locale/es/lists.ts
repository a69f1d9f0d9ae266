import type { lists as english } from '../en/lists';
import type { Translated } from '../Locale';

export const lists: Translated<typeof english> = {
  Date: {
    AM: 'A. M.',
    PM: 'P. M.',
    TODAY: 'HOY',
  },
};
