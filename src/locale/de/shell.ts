import type { shell as english } from '../en/shell';
import type { Translated } from '../Locale';

export const shell: Translated<typeof english> = {
  Shell: {
    BACK: 'Zurück',
    ABSENT: {
      TITLE: '„{module}“ ist noch nicht verfügbar',
      TEXT: 'Dieser Teil des Programms kommt noch.',
    },
  },
};
