import type { tooltipsTracking as english } from '../en/tooltipsTracking';
import type { Translated } from '../Locale';

export const tooltipsTracking: Translated<typeof english> = {
  FILE_TRACKING: {
    REVIEWED: {
      TITLE: 'Indica que el usuario ha consultado los detalles de este archivo.',
      CONTENT:
        '<b><name></b> <b>consultó</b> en <b>Quorvel</b> los detalles de este archivo el <b><date></b> a las <b><time></b>.',
    },
    PREVIEWED: {
      TITLE: 'Indica que el usuario ha visto el archivo.',
      CONTENT: '<b><name></b> <b>vio</b> este archivo el <b><date></b> a las <b><time></b>.',
      DISABLED: 'Este archivo no tiene vista previa',
    },
    DOWNLOADED: {
      TITLE: 'Indica que el usuario ha descargado el archivo.',
      CONTENT: '<b><name></b> <b>descargó</b> este archivo el <b><date></b> a las <b><time></b>.',
    },
    SHARED: {
      TITLE: 'Indica que el usuario ha compartido este archivo.',
      CONTENT: '<b><name></b> <b>compartió</b> este archivo el <b><date></b> a las <b><time></b>.',
      DISABLED: 'Este archivo no se puede compartir',
    },
    PRINTED: {
      TITLE: 'Indica que el usuario ha impreso el archivo.',
      CONTENT: '<b><name></b> <b>imprimió</b> este archivo el <b><date></b> a las <b><time></b>.',
      DISABLED: 'Este archivo no se puede imprimir',
    },
    DELETED: {
      TITLE: 'Indica que el usuario ha eliminado el archivo.',
      CONTENT: '<b><name></b> <b>eliminó</b> este archivo el <b><date></b> a las <b><time></b>.',
    },
    RECALLED: {
      TITLE: 'Este archivo ya no está disponible porque se ha retirado su mensaje.',
      CONTENT: '<b><name></b> <b>retiró</b> este archivo el <b><date></b> a las <b><time></b>.',
    },
    DISABLEDTRACKING: {
      TITLE: 'El seguimiento en tiempo real está desactivado para este archivo seguro.',
      CONTENT: 'Nadie puede ver qué ocurre con este archivo.',
    },
    NOSHARETRACKING: {
      TITLE: 'El seguimiento en tiempo real de este archivo seguro no se comparte.',
      CONTENT: 'Solo el remitente puede ver qué ocurre con este archivo.',
    },
    SECURE_EMAIL_DISABLED_FILE:
      'Con el seguimiento en tiempo real, el remitente ve quién ha abierto este archivo y qué ha hecho con él. <br/><br/>Para activar esta función, consulte a su administrador.',
    GUEST: {
      SHARED: {
        TITLE: 'Restricción del grupo de usuarios',
        CONTENT: 'Su grupo de usuarios no puede ver quién ha compartido este archivo.',
      },
      PRINTED: {
        TITLE: 'Restricción del grupo de usuarios',
        CONTENT: 'Su grupo de usuarios no puede ver quién ha impreso este archivo.',
      },
      DELETED: {
        TITLE: 'Restricción del grupo de usuarios',
        CONTENT: 'Su grupo de usuarios no puede ver quién ha eliminado este archivo.',
      },
    },
  },
  DOCUMENT_TRACKING: {
    REVIEWED: {
      TITLE: 'Indica que el usuario ha consultado los detalles de este documento.',
      CONTENT:
        '<b><name></b> <b>consultó</b> en <b>Quorvel</b> los detalles de este documento el <b><date></b> a las <b><time></b>.',
    },
    PREVIEWED: {
      TITLE: 'Indica que el usuario ha visto el documento.',
      CONTENT: '<b><name></b> <b>vio</b> este documento el <b><date></b> a las <b><time></b>.',
    },
    DOWNLOADED: {
      TITLE: 'Indica que el usuario ha descargado el documento.',
      CONTENT: '<b><name></b> <b>descargó</b> este documento el <b><date></b> a las <b><time></b>.',
    },
    ESIGNED: {
      TITLE: 'Indica que el usuario ha firmado el documento.',
      CONTENT: '<b><name></b> <b>firmó</b> este documento el <b><date></b> a las <b><time></b>.',
    },
    PRINTED: {
      TITLE: 'Indica que el usuario ha impreso el documento.',
      CONTENT: '<b><name></b> <b>imprimió</b> este documento el <b><date></b> a las <b><time></b>.',
    },
    REMINDED: {
      TITLE: 'Indica que el usuario ha recibido un recordatorio de este documento.',
      CONTENT: '<b><name></b> recibió un <b>recordatorio</b> de este documento el <b><date></b> a las <b><time></b>.',
    },
    DELETED: {
      TITLE: 'Indica que el usuario ha eliminado el documento.',
      CONTENT: '<b><name></b> <b>eliminó</b> este documento el <b><date></b> a las <b><time></b>.',
    },
    RECALLED: {
      TITLE: 'Este documento ya no está disponible porque se ha retirado su mensaje.',
      CONTENT: '<b><name></b> <b>retiró</b> este documento el <b><date></b> a las <b><time></b>.',
    },
    DISABLEDTRACKING: {
      TITLE: 'El seguimiento en tiempo real está desactivado para este documento.',
      CONTENT: 'Nadie puede ver qué ocurre con este documento.',
    },
    NOSHARETRACKING: {
      TITLE: 'El seguimiento en tiempo real de este documento no se comparte.',
      CONTENT: 'Solo el remitente puede ver qué ocurre con este documento.',
    },
    DISABLEDTRACKINGS: {
      ESIGNATURE_VIEWER: 'No se requiere la firma de este destinatario.',
      ESIGNATURE_DEADLINE_PASSED: 'La fecha límite del documento ha vencido.',
      ESIGNATURE_DECLINED: 'ha rechazado el documento.',
      ESIGNATURE_SIGNED: 'Este usuario ya ha firmado el documento.',
    },
    SECURE_EMAIL_DISABLED_DOCUMENT:
      'Con el seguimiento en tiempo real, el remitente ve quién ha abierto este documento y qué ha hecho con él. <br/><br/>Para activar esta función, consulte a su administrador.',
    UNSIGNED: {
      MESSAGE: ' aún no ha firmado su documento. ¿Desea enviar un recordatorio?',
      RESEND: 'Enviar recordatorio',
      RESEND_ALL: 'Enviar a todos los que faltan por firmar',
      UNABLE_FOR_REMINDER: ' no tiene que firmar este documento.',
      UNABLE_FOR_REMINDER_DEADLINE: 'La fecha límite de aprobación ha vencido. Ya no puede enviar recordatorios.',
    },
    GUEST: {
      PRINTED: {
        TITLE: 'Restricción del grupo de usuarios',
        CONTENT: 'Su grupo de usuarios no puede ver quién ha impreso el documento.',
      },
      DELETED: {
        TITLE: 'Restricción del grupo de usuarios',
        CONTENT: 'Su grupo de usuarios no puede ver quién ha eliminado el documento.',
      },
    },
  },
  TRACKING: {
    REVIEWED: {
      TITLE: 'Indica que el usuario ha consultado los detalles del mensaje.',
      CONTENT:
        '<b><name></b> <b>consultó</b> en <b>Quorvel</b> los detalles de este mensaje seguro el <b><date></b> a las <b><time></b>.',
    },
    RETRIEVED: {
      TITLE: 'Indica que el usuario ha abierto (descifrado) el mensaje seguro.',
      CONTENT: '<b><name></b> <b>abrió</b> este mensaje seguro el <b><date></b> a las <b><time></b>.',
    },
    REPLIED: {
      TITLE: 'Indica que el usuario ha respondido al mensaje seguro.',
      CONTENT: '<b><name></b> <b>respondió</b> a este mensaje seguro el <b><date></b> a las <b><time></b>.',
    },
    PRINTED: {
      TITLE: 'Indica que el usuario ha impreso el mensaje seguro.',
      CONTENT: '<b><name></b> <b>imprimió</b> este mensaje seguro el <b><date></b> a las <b><time></b>.',
    },
    DELETED: {
      TITLE: 'Indica que el usuario ha eliminado el mensaje seguro.',
      CONTENT: '<b><name></b> <b>eliminó</b> este mensaje seguro el <b><date></b> a las <b><time></b>.',
    },
    RECALLED: {
      TITLE: 'Este mensaje seguro se ha retirado.',
      CONTENT: '<b><name></b> <b>retiró</b> este mensaje seguro el <b><date></b> a las <b><time></b>.',
    },
    DISABLEDTRACKING: {
      TITLE: 'El seguimiento en tiempo real está desactivado para este mensaje seguro.',
      CONTENT: 'Nadie puede ver qué ocurre con este mensaje.',
    },
    NOSHARETRACKING: {
      TITLE: 'El seguimiento en tiempo real de este mensaje seguro no se comparte.',
      CONTENT: 'Solo el remitente puede ver qué ocurre con este mensaje.',
    },
    UNSECURE_EMAIL_DISABLED: {
      TITLE: 'Correo básico',
      CONTENT: 'Solo los mensajes seguros admiten el seguimiento en tiempo real.',
    },
    SECURE_EMAIL_DISABLED:
      'Con el seguimiento en tiempo real, el remitente ve quién ha leído este mensaje y qué ha hecho con él. <br/><br/>Para activar esta función, consulte a su administrador.',
    SECURE_EMAIL_DISABLED_FILE:
      'Con el seguimiento en tiempo real, el remitente ve quién ha abierto este archivo y qué ha hecho con él. <br/><br/>Para activar esta función, consulte a su administrador.',
    UNVIEW: {
      MESSAGE: ' aún no ha visto su mensaje. ¿Desea enviar otra notificación?',
      RESEND: 'Sí, notificar de nuevo',
      RESEND_ALL: 'Notificar a todos los que no lo han leído',
    },
    GUEST: {
      REPLIED: {
        TITLE: 'Restricción del grupo de usuarios',
        CONTENT: 'Su grupo de usuarios no puede ver quién ha respondido a este mensaje.',
      },
      FORWARD: {
        TITLE: 'Restricción del grupo de usuarios',
        CONTENT: 'Su grupo de usuarios no puede ver quién ha reenviado este mensaje.',
      },
      PRINTED: {
        TITLE: 'Restricción del grupo de usuarios',
        CONTENT: 'Su grupo de usuarios no puede ver quién ha impreso este mensaje.',
      },
      DELETED: {
        TITLE: 'Restricción del grupo de usuarios',
        CONTENT: 'Su grupo de usuarios no puede ver quién ha eliminado este mensaje.',
      },
    },
  },
  ATTACHMENTS: {
    LIMIT: {
      TITLE: 'Archivos grandes seguros',
      CONTENT:
        'Para añadir archivos grandes, arrástrelos a la sección de arriba o haga clic en ella y selecciónelos. Los destinatarios podrán verlos o descargarlos.',
    },
    VIEW: {
      TITLE: 'Archivos grandes seguros',
      CONTENT: 'Arriba están los archivos seguros de este mensaje. Puede verlos o descargarlos.',
    },
    SECURE_EMAIL_DISABLED: {
      TITLE: 'Archivos seguros no disponibles',
      CONTENT:
        'El tamaño máximo de los archivos adjuntos es de {size}. <br/><br/>Con los archivos seguros, el remitente puede enviar archivos en cualquier mensaje. <br/><br/>Para activar esta función, consulte a su administrador.',
    },
  },
  MSG_ID: {
    TITLE: 'N.º de seguimiento',
    CONTENT:
      'Cada mensaje seguro tiene un identificador único (N.º de seguimiento o GUID). Haga clic en él para copiar los datos que necesita el equipo de soporte.',
  },
  TRACKING_METHOD: {
    TITLE: 'Método',
    CONTENT: 'Muestra si este mensaje se envió como mensaje seguro o como correo básico.',
  },
  TRACKING_STATUS: {
    STATUS_ACTIVE: {
      TITLE: 'Este mensaje está <b>activo</b>',
      CONTENT:
        'Un mensaje puede estar en uno de estos cinco estados.<br/><br/><b>Activo</b>: se puede abrir.<br/><br/><b>Borrador</b>: aún no se ha enviado.<br/><br/><b>Vencido</b>: sus <b>destinatarios</b> ya no pueden abrirlo.<br/><br/><b>Retirado</b>: el remitente lo ha retirado y nadie puede abrirlo.<br/><br/><b>Destruido</b>: se ha eliminado definitivamente.',
    },
    STATUS_DRAFT: {
      TITLE: 'Este mensaje es un <b>borrador</b>',
      CONTENT:
        'Un mensaje puede estar en uno de estos cinco estados.<br/><br/><b>Activo</b>: se puede abrir.<br/><br/><b>Borrador</b>: aún no se ha enviado.<br/><br/><b>Vencido</b>: sus <b>destinatarios</b> ya no pueden abrirlo.<br/><br/><b>Retirado</b>: el remitente lo ha retirado y nadie puede abrirlo.<br/><br/><b>Destruido</b>: se ha eliminado definitivamente.',
    },
    STATUS_EXPIRED: {
      TITLE: 'Este mensaje ha <b>vencido</b>',
      CONTENT:
        'Un mensaje puede estar en uno de estos cinco estados.<br/><br/><b>Activo</b>: se puede abrir.<br/><br/><b>Borrador</b>: aún no se ha enviado.<br/><br/><b>Vencido</b>: sus <b>destinatarios</b> ya no pueden abrirlo.<br/><br/><b>Retirado</b>: el remitente lo ha retirado y nadie puede abrirlo.<br/><br/><b>Destruido</b>: se ha eliminado definitivamente.',
    },
    STATUS_RECALLED: {
      TITLE: 'Este mensaje se ha <b>retirado</b>',
      CONTENT:
        'Un mensaje puede estar en uno de estos cinco estados.<br/><br/><b>Activo</b>: se puede abrir.<br/><br/><b>Borrador</b>: aún no se ha enviado.<br/><br/><b>Vencido</b>: sus <b>destinatarios</b> ya no pueden abrirlo.<br/><br/><b>Retirado</b>: el remitente lo ha retirado y nadie puede abrirlo.<br/><br/><b>Destruido</b>: se ha eliminado definitivamente.',
    },
    STATUS_SHREDDED: {
      TITLE: 'Este mensaje se ha <b>destruido</b>',
      CONTENT:
        'Un mensaje puede estar en uno de estos cinco estados.<br/><br/><b>Activo</b>: se puede abrir.<br/><br/><b>Borrador</b>: aún no se ha enviado.<br/><br/><b>Vencido</b>: sus <b>destinatarios</b> ya no pueden abrirlo.<br/><br/><b>Retirado</b>: el remitente lo ha retirado y nadie puede abrirlo.<br/><br/><b>Destruido</b>: se ha eliminado definitivamente.',
    },
  },
  TRACKING_SENT: {
    TITLE: 'Fecha de envío del mensaje',
    CONTENT: 'La fecha y la hora en que se envió este mensaje.',
  },
  TRACKING_SENDER: {
    TITLE: 'Remitente del mensaje',
    CONTENT: 'La persona que envió este mensaje.',
  },
  TRACKING_ARCHIVE: {
    TITLE: 'Fecha de archivado del mensaje',
    CONTENT: 'Si hay una fecha, es el día en que se archivó este mensaje. Si aparece N/A, no se ha archivado.',
  },
  MESSAGE_RETENTION: {
    TITLE: 'Periodo de conservación',
    CONTENT:
      'Si hay una fecha, este mensaje se conserva hasta ese día y después se elimina definitivamente.<br/><br/>Si aparece N/A, se conserva sin límite de tiempo.',
  },
  MESSAGE_FREEZE: {
    TITLE: 'Fecha de bloqueo del mensaje',
    CONTENT: 'Si hay una fecha, después de ese día este mensaje no se puede responder ni reenviar.',
  },
  MESSAGE_EXPIRY: {
    TITLE: 'Fecha de vencimiento del mensaje',
    CONTENT:
      'Si hay una fecha, es el día en que vence este mensaje, fijado por el remitente. Después, su contenido, sus archivos y sus documentos para aprobar ya no estarán disponibles.<br/><br/>Si aparece N/A, este mensaje no vence.',
  },
  CAMPAIGN_MESSAGE_EXPIRY: {
    TITLE: 'Fecha de vencimiento de la campaña',
    CONTENT:
      'Si hay una fecha, es el día en que vence esta campaña, fijado por su remitente. Después, el contenido de sus mensajes, los archivos y los documentos para aprobar ya no estarán disponibles.<br><br>Si aparece N/A, esta campaña no vence.',
  },
  FILE_METHOD: {
    TITLE: 'Método',
    CONTENT: 'Muestra cómo se envió este archivo.',
  },
  FILE_STATUS: {
    STATUS_ACTIVE: {
      TITLE: 'Este archivo está <b>activo</b>',
      CONTENT:
        'Un archivo puede estar en uno de estos cuatro estados.<br/><br/><b>Activo</b>: se puede abrir.<br/><br/><b>Eliminado</b>: su propietario lo ha eliminado.<br/><br/><b>Vencido</b>: sus destinatarios ya no pueden abrirlo.<br/><br/><b>Destruido</b>: se ha eliminado definitivamente.',
    },
    STATUS_DRAFT: {
      TITLE: '',
      CONTENT: '',
    },
    STATUS_EXPIRED: {
      TITLE: 'Este archivo ha <b>vencido</b>',
      CONTENT:
        'Un archivo puede estar en uno de estos cuatro estados.<br/><br/><b>Activo</b>: se puede abrir.<br/><br/><b>Eliminado</b>: su propietario lo ha eliminado.<br/><br/><b>Vencido</b>: sus destinatarios ya no pueden abrirlo.<br/><br/><b>Destruido</b>: se ha eliminado definitivamente.',
    },
    STATUS_RECALLED: {
      TITLE: '',
      CONTENT: '',
    },
    STATUS_DELETED: {
      TITLE: 'Este archivo se ha <b>eliminado</b>',
      CONTENT:
        'Un archivo puede estar en uno de estos cuatro estados.<br/><br/><b>Activo</b>: se puede abrir.<br/><br/><b>Eliminado</b>: su propietario lo ha eliminado.<br/><br/><b>Vencido</b>: sus destinatarios ya no pueden abrirlo.<br/><br/><b>Destruido</b>: se ha eliminado definitivamente.',
    },
    STATUS_SHREDDED: {
      TITLE: 'Este archivo se ha <b>destruido</b>',
      CONTENT:
        'Un archivo puede estar en uno de estos cuatro estados.<br/><br/><b>Activo</b>: se puede abrir.<br/><br/><b>Eliminado</b>: su propietario lo ha eliminado.<br/><br/><b>Vencido</b>: sus destinatarios ya no pueden abrirlo.<br/><br/><b>Destruido</b>: se ha eliminado definitivamente.',
    },
  },
  FILE_DATE: {
    TITLE: 'Fecha de subida del archivo',
    CONTENT: 'La fecha y la hora en que se subió este archivo.',
  },
  FILE_BY: {
    TITLE: 'Archivo subido por',
    CONTENT: 'La persona que subió este archivo.',
  },
  FILE_FORMAT: {
    TITLE: 'Formato del archivo',
    CONTENT: 'El tipo de este archivo, por ejemplo PDF.',
  },
  FILE_SIZE: {
    TITLE: 'Tamaño del archivo',
    CONTENT: 'El tamaño de este archivo.',
  },
  FILE_ARCHIVE: {
    TITLE: 'Fecha de archivado del archivo',
    CONTENT: 'Si hay una fecha, es el día en que se archivó este archivo.<br/><br/>Si aparece N/A, no se ha archivado.',
  },
  FILE_GUID: {
    TITLE: 'N.º de seguimiento',
    CONTENT:
      'Cada archivo seguro tiene un identificador único (N.º de seguimiento o GUID). Haga clic en él para copiar los datos que necesita el equipo de soporte.',
  },
  DOCUMENT_METHOD: {
    TITLE: 'Método',
    CONTENT: 'Muestra cómo se envió este documento.',
  },
  DOCUMENT_STATUS: {
    STATUS_ACTIVE: {
      TITLE: 'Este documento está <b>activo</b>',
      CONTENT:
        'Un documento puede estar en uno de estos tres estados.<br/><br/><b>Activo</b>: se puede abrir.<br/><br/><b>Eliminado</b>: su propietario lo ha eliminado.<br/><br/><b>Destruido</b>: se ha eliminado definitivamente.',
    },
    STATUS_DRAFT: {
      TITLE: '',
      CONTENT: '',
    },
    STATUS_EXPIRED: {
      TITLE: '',
      CONTENT: '',
    },
    STATUS_RECALLED: {
      TITLE: '',
      CONTENT: '',
    },
    STATUS_DELETED: {
      TITLE: 'Este documento se ha <b>eliminado</b>',
      CONTENT:
        'Un documento puede estar en uno de estos tres estados.<br/><br/><b>Activo</b>: se puede abrir.<br/><br/><b>Eliminado</b>: su propietario lo ha eliminado.<br/><br/><b>Destruido</b>: se ha eliminado definitivamente.',
    },
    STATUS_SHREDDED: {
      TITLE: 'Este documento se ha <b>destruido</b>',
      CONTENT:
        'Un documento puede estar en uno de estos tres estados.<br/><br/><b>Activo</b>: se puede abrir.<br/><br/><b>Eliminado</b>: su propietario lo ha eliminado.<br/><br/><b>Destruido</b>: se ha eliminado definitivamente.',
    },
  },
  DOCUMENT_DATE: {
    TITLE: 'Fecha de subida del documento',
    CONTENT: 'La fecha y la hora en que se subió este documento.',
  },
  DOCUMENT_BY: {
    TITLE: 'Documento subido por',
    CONTENT: 'La persona que subió este documento.',
  },
  DOCUMENT_FORMAT: {
    TITLE: 'Formato del documento',
    CONTENT: 'El tipo de este documento, por ejemplo PDF.',
  },
  DOCUMENT_DEADLINE: {
    TITLE: 'Fecha límite de aprobación',
    CONTENT:
      'La fecha hasta la que se puede firmar este documento. Después, ya no se puede firmar.<br/><br/>Si aparece N/A, no hay fecha límite.',
  },
  DOCUMENT_ARCHIVE: {
    TITLE: 'Fecha de archivado del documento',
    CONTENT:
      'Si hay una fecha, es el día en que se archivó este documento.<br/><br/>Si aparece N/A, no se ha archivado.',
  },
  DOCUMENT_GUID: {
    TITLE: 'N.º de seguimiento',
    CONTENT:
      'Cada documento seguro tiene un identificador único (N.º de seguimiento o GUID). Haga clic en él para copiar los datos que necesita el equipo de soporte.',
  },
};
