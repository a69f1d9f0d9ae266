import type { shell as english } from '../en/shell';
import type { Translated } from '../Locale';

export const shell: Translated<typeof english> = {
  Shell: {
    BACK: 'Atrás',
    ACTION_BAR: {
      LABEL: 'Etiqueta',
      GROUP_LIST: 'Agrupar lista',
      SEARCH: 'Buscar...',
      CLEAR_SEARCH: 'Borrar la búsqueda',
    },
    MODULE_BAR: {
      NAME: 'Módulos',
      ALL: 'Todos los módulos',
      MENU: 'Menú',
      MORE: 'Más módulos',
      NEW: 'nuevos',
    },
    POPUP_HINT: 'La tecla Intro lleva aquí desde una fila marcada.',
    SCANNING: 'Esperando un código QR...',
  },
};
