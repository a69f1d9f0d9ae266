/*
 * Holds the German wording for the application frame (back button, action bar, module bar, QR
 * scanning) and for warnings about work that has not finished. The second group covers three
 * situations: signing out while changes or uploads are pending, actions that were not carried out,
 * and actions whose outcome is still unknown. Like the other German tables it is a plain constant
 * typed against its English counterpart, and its type-only imports leave no trace at run time.
 */
import type { shell as english } from '../en/shell';
import type { Translated } from '../Locale';

/**
 * LOST.ORDERS and UNCONFIRMED.ORDERS share the same set of keys, so one kind of action can be
 * reported either way; a kind added to one needs an entry in the other. The wording must keep them
 * apart: LOST states that the action did not happen, while UNCONFIRMED says "möglicherweise",
 * because repeating an action that did succeed could, for instance, send a message twice. %name%
 * is a literal token to be kept intact: with "Vertrag" in its place, LOST.ORDERS.upload reads "Die
 * Datei wurde nicht hochgeladen: Vertrag". The settings entries carry no token, as they name no
 * item.
 */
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
      TITLE: 'Das wurde nicht ausgeführt, weil Ihre Sitzung beendet oder die Seite geschlossen war',
      ORDERS: {
        message: 'Ihre Nachricht wurde nicht gesendet: %name%',
        documents: 'Ihre Dokumente wurden nicht zur Unterschrift gesendet: %name%',
        signature: 'Das Dokument wurde nicht unterschrieben: %name%',
        decline: 'Das Dokument wurde nicht abgelehnt: %name%',
        campaign: 'Die Kampagne wurde nicht gestartet: %name%',
        recipients: 'Nicht alle Empfänger wurden zur Kampagne hinzugefügt: %name%',
        upload: 'Die Datei wurde nicht hochgeladen: %name%',
        settings: 'Ihre Einstellungen wurden nicht gespeichert.',
        recall: 'Die Nachricht wurde nicht zurückgerufen: %name%',
        removal: 'Nichts wurde zurückgerufen oder entfernt: %name%',
        reminder: 'Die Erinnerung wurde nicht gesendet: %name%',
        move: 'Nicht alles wurde verschoben oder mit dem Label versehen: %name%',
        trash: 'Nicht gelöscht: %name%',
        restore: 'Nicht wiederhergestellt: %name%',
        forever: 'Nicht gelöscht: %name%',
      },
    },
    UNCONFIRMED: {
      TITLE: 'Noch keine Antwort',
      ASKING: 'Die Verbindung ist unterbrochen. Sobald sie wieder da ist, fragen wir nach.',
      CHECK: 'Bitte sehen Sie nach, bevor Sie es erneut versuchen.',
      ORDERS: {
        message: 'Ihre Nachricht wurde möglicherweise gesendet: %name%',
        documents: 'Ihre Dokumente wurden möglicherweise zur Unterschrift gesendet: %name%',
        signature: 'Das Dokument wurde möglicherweise unterschrieben: %name%',
        decline: 'Das Dokument wurde möglicherweise abgelehnt: %name%',
        campaign: 'Die Kampagne wurde möglicherweise gestartet: %name%',
        recipients: 'Die Empfänger wurden möglicherweise zur Kampagne hinzugefügt: %name%',
        upload: 'Die Datei wurde möglicherweise hochgeladen: %name%',
        settings: 'Ihre Einstellungen wurden möglicherweise gespeichert.',
        recall: 'Die Nachricht wurde möglicherweise zurückgerufen: %name%',
        removal: 'Möglicherweise zurückgerufen oder entfernt: %name%',
        reminder: 'Die Erinnerung wurde möglicherweise gesendet: %name%',
        move: 'Möglicherweise verschoben oder mit dem Label versehen: %name%',
        trash: 'Möglicherweise gelöscht: %name%',
        restore: 'Möglicherweise wiederhergestellt: %name%',
        forever: 'Möglicherweise gelöscht: %name%',
      },
    },
  },
};
