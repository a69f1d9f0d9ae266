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
  UnfinishedWork: {
    SIGN_OUT: {
      TITLE: 'Aún no está todo terminado',
      TEXT: 'Es posible que se pierdan sus últimos cambios y los archivos que aún se están cargando si cierra la sesión ahora. ¿Cerrar la sesión de todos modos?',
    },
    LOST: {
      TITLE: 'Esto no se ha realizado porque su sesión había terminado',
      ORDERS: {
        message: 'Su mensaje no se ha enviado: %name%',
        documents: 'Sus documentos no se han enviado para su aprobación: %name%',
        signature: 'El documento no se ha firmado: %name%',
        decline: 'El documento no se ha rechazado: %name%',
        campaign: 'La campaña no se ha iniciado: %name%',
        recipients: 'No se han añadido todos los destinatarios a la campaña: %name%',
        upload: 'El archivo no se ha cargado: %name%',
        settings: 'Su configuración no se ha guardado.',
      },
    },
  },
};
