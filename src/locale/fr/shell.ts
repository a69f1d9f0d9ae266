import type { shell as english } from '../en/shell';
import type { Translated } from '../Locale';

export const shell: Translated<typeof english> = {
  Shell: {
    BACK: 'Retour',
    ABSENT: {
      MODULE: '« {module} » n’est pas encore disponible',
      ITEM: 'Ceci ne peut pas encore être ouvert',
      TEXT: 'Cette partie du programme est encore à venir.',
    },
  },
};
