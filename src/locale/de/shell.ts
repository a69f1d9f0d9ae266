import type { shell as english } from '../en/shell';
import type { Translated } from '../Locale';

export const shell: Translated<typeof english> = {
  Shell: {
    BACK: 'Zurück',
    ACTION_BAR: {
      LABEL: 'Label',
      GROUP_LIST: 'Liste gruppieren',
      SEARCH: 'Suchen...',
      CLEAR_SEARCH: 'Suche leeren',
    },
    MODULE_BAR: {
      NAME: 'Module',
      ALL: 'Alle Module',
      MENU: 'Menü',
      MORE: 'Weitere Module',
      NEW: 'neu',
    },
    POPUP_HINT: 'Die Eingabetaste führt von einer markierten Zeile hierher.',
    SCANNING: 'Warten auf einen QR-Code ...',
  },
};
