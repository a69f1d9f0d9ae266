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
  UnfinishedWork: {
    SIGN_OUT: {
      TITLE: 'Es ist noch nicht alles erledigt',
      TEXT: 'Ihre letzten Änderungen und Dateien, die noch hochgeladen werden, gehen möglicherweise verloren, wenn Sie sich jetzt abmelden. Trotzdem abmelden?',
    },
    LOST: {
      TITLE: 'Das wurde nicht ausgeführt, weil Ihre Sitzung beendet war',
      ORDERS: {
        message: 'Ihre Nachricht wurde nicht gesendet: %name%',
        documents: 'Ihre Dokumente wurden nicht zur Unterschrift gesendet: %name%',
        signature: 'Das Dokument wurde nicht unterschrieben: %name%',
        decline: 'Das Dokument wurde nicht abgelehnt: %name%',
        campaign: 'Die Kampagne wurde nicht gestartet: %name%',
        recipients: 'Nicht alle Empfänger wurden zur Kampagne hinzugefügt: %name%',
        upload: 'Die Datei wurde nicht hochgeladen: %name%',
        settings: 'Ihre Einstellungen wurden nicht gespeichert.',
      },
    },
  },
};
