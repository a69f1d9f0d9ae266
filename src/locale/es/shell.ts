import type { shell as english } from '../en/shell';
import type { Translated } from '../Locale';

export const shell: Translated<typeof english> = {
  Shell: {
    BACK: 'Atrás',
    ABSENT: {
      TITLE: '«{module}» todavía no está disponible',
      TEXT: 'Esta parte del programa aún está por llegar.',
    },
  },
};
