import type { shell as english } from '../en/shell';
import type { Translated } from '../Locale';

export const shell: Translated<typeof english> = {
  Shell: {
    BACK: 'Retour',
    ACTION_BAR: {
      LABEL: 'Étiquette',
      GROUP_LIST: 'Grouper la liste',
      SEARCH: 'Rechercher...',
      CLEAR_SEARCH: 'Effacer la recherche',
    },
    MODULE_BAR: {
      NAME: 'Modules',
      ALL: 'Tous les modules',
      MENU: 'Menu',
      MORE: 'Autres modules',
      NEW: 'nouveaux',
    },
    POPUP_HINT: 'La touche Entrée mène ici depuis une ligne cochée.',
    SCANNING: 'En attente d’un code QR...',
  },
};
