import type { shell as english } from '../en/shell';
import type { Translated } from '../Locale';

export const shell: Translated<typeof english> = {
  Shell: {
    BACK: 'Retour',
    ABSENT: {
      TITLE: '« {module} » n’est pas encore disponible',
      TEXT: 'Cette partie du programme est encore à venir.',
    },
  },
};
