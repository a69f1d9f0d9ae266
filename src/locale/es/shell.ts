/*
 * Holds the Spanish wording for the frame of the application: its back label, action bar and
 * module bar, plus the notices about work that had not finished. The code is a single constant
 * object with no logic, so a reader looks a text up by its key path and fills in any token itself.
 * The English object is imported only as a type, which means it supplies the shape to check
 * against and adds nothing at run time. The notices fall into a warning before signing out, a list
 * of actions that did not happen, and a list of actions whose outcome is still unknown.
 */
import type { shell as english } from '../en/shell';
import type { Translated } from '../Locale';

/**
 * Keys come from the English catalogue and stay untranslated; only the values are Spanish.
 * LOST.ORDERS and UNCONFIRMED.ORDERS use the same keys with different certainty: for upload, the
 * first says the file was not uploaded, the second that it may have been, so swapping them would
 * mislead someone deciding whether to retry. Keep %name% exactly as written, since it is a token
 * and not a word: with "a.pdf" put in its place, the LOST upload text ends in ": a.pdf". The
 * settings texts carry no token in either group. In LOST, recipients and move say that not
 * everything was done, which leaves room for partial success.
 */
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
  UnfinishedWork: {
    SIGN_OUT: {
      TITLE: 'Aún no está todo terminado',
      TEXT: 'Es posible que se pierdan sus últimos cambios y los archivos que aún se están cargando si cierra la sesión ahora. ¿Cerrar la sesión de todos modos?',
    },
    LOST: {
      TITLE: 'Esto no se ha realizado porque su sesión había terminado o la página se había cerrado',
      ORDERS: {
        message: 'Su mensaje no se ha enviado: %name%',
        documents: 'Sus documentos no se han enviado para su aprobación: %name%',
        signature: 'El documento no se ha firmado: %name%',
        decline: 'El documento no se ha rechazado: %name%',
        campaign: 'La campaña no se ha iniciado: %name%',
        recipients: 'No se han añadido todos los destinatarios a la campaña: %name%',
        upload: 'El archivo no se ha cargado: %name%',
        settings: 'Su configuración no se ha guardado.',
        recall: 'El mensaje no se ha retirado: %name%',
        removal: 'No se ha retirado ni eliminado nada: %name%',
        reminder: 'El recordatorio no se ha enviado: %name%',
        move: 'No se ha movido o etiquetado todo: %name%',
        trash: 'No se ha eliminado: %name%',
        restore: 'No se ha restaurado: %name%',
        forever: 'No se ha eliminado: %name%',
      },
    },
    UNCONFIRMED: {
      TITLE: 'Aún sin respuesta',
      ASKING: 'La conexión se ha interrumpido. Lo averiguaremos en cuanto vuelva.',
      CHECK: 'Compruébelo antes de intentarlo de nuevo.',
      ORDERS: {
        message: 'Es posible que su mensaje se haya enviado: %name%',
        documents: 'Es posible que sus documentos se hayan enviado para su aprobación: %name%',
        signature: 'Es posible que el documento se haya firmado: %name%',
        decline: 'Es posible que el documento se haya rechazado: %name%',
        campaign: 'Es posible que la campaña se haya iniciado: %name%',
        recipients: 'Es posible que los destinatarios se hayan añadido a la campaña: %name%',
        upload: 'Es posible que el archivo se haya cargado: %name%',
        settings: 'Es posible que su configuración se haya guardado.',
        recall: 'Es posible que el mensaje se haya retirado: %name%',
        removal: 'Es posible que se haya retirado o eliminado: %name%',
        reminder: 'Es posible que el recordatorio se haya enviado: %name%',
        move: 'Es posible que se haya movido o etiquetado: %name%',
        trash: 'Es posible que se haya eliminado: %name%',
        restore: 'Es posible que se haya restaurado: %name%',
        forever: 'Es posible que se haya eliminado: %name%',
      },
    },
  },
};
