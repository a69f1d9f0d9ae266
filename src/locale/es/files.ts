import type { files as english } from '../en/files';
import type { Translated } from '../Locale';

export const files: Translated<typeof english> = {
  File: {
    DECRYPTING: 'Descifrando la lista de archivos seguros...',
    NEW_SECURE_MESSAGE: 'Nuevo',
    REFRESH: 'Actualizar',
    DELETE: 'Eliminar',
    NAME: 'Nombre',
    DATE: 'Fecha',
    STATUS: 'Estado',
    ACTIONS: 'Acciones',
    ACTIVE: 'Activo',
    PRINTING: 'Preparando la impresión...',
    FILE: 'Archivo',
    FILE_NAME: 'Nombre del archivo',
    START_UPLOAD: '0% - INICIANDO LA SUBIDA',
    UPLOAD_IN_PROGRESS: ' - SUBIENDO ARCHIVO',
    RETRIEVE_IN_PROGRESS: 'ABRIENDO ARCHIVO',
    REMOVE_IN_PROGRESS: 'ELIMINANDO ARCHIVO',
    FAIL_UPLOAD: 'NO SE PUDO SUBIR EL ARCHIVO',
    FINISH_UPLOAD: 'ARCHIVO SUBIDO',
  },
  FileList: {
    SECURE_ACCOUNT_PASSWORD: 'CONTRASEÑA',
    UNIQUE_PASSWORD: 'PIN de FYEO',
    MESSAGE_FYEO_CONTENT: 'Este archivo está marcado como For Your Eyes Only (FYEO)',
    MESSAGE_FYEO_CONTENT_BODY: 'Para desbloquear este archivo, escriba el PIN de FYEO.',
    MESSAGE_CONFIDENTIAL_CONTENT: 'Este archivo está marcado como Confidencial',
    MESSAGE_CONFIDENTIAL_CONTENT_BODY: 'Para desbloquear este archivo, escriba su CONTRASEÑA.',
    DEACTIVATED_TITLE: 'El envío de archivos grandes está desactivado',
    PLEASE_ENTER_YOUR: 'Escriba su ',
    BELOW_TO_UNLOCK_MESSAGE: ' para desbloquear este archivo.',
    UNLOCK: 'Desbloquear',
    INCORRECT_PASSWORD: 'La contraseña no es correcta.',
    TRACKING: 'Seguimiento',
    RECALLED_FILE: 'El remitente ha retirado este archivo seguro.',
  },
  Attachment: {
    STILL_UPLOADING_TITLE: 'Subiendo archivo seguro',
    STILL_UPLOADING_OWNER: 'Su archivo adjunto aún se está subiendo y procesando. Inténtelo más tarde.',
    TIMEOUT_UPLOADING_TITLE: 'No se pudo subir el archivo seguro',
    TIMEOUT_UPLOADING_OWNER: 'El archivo no se ha podido subir. Envíelo de nuevo.',
    TIMEOUT_UPLOADING: 'El archivo no se ha podido subir. Pida al remitente que lo envíe de nuevo.',
    STILL_UPLOADING_MESSAGE:
      'El archivo aún se está subiendo y procesando. Inténtelo más tarde. Nota: un archivo grande puede tardar varios minutos.',
    STILL_UPLOADING:
      'El archivo seguro aún se está subiendo desde el equipo del remitente. Espere a que termine e inténtelo de nuevo. Nota: un archivo grande puede tardar varios minutos.',
    HAS_SIGNED: 'Usted firmó el ',
    TITLE: 'Documento firmado',
    LOADING: 'Descifrando el archivo seguro...',
    REQUIRE_SIGNATURE: 'Revise los documentos adjuntos que requieren su firma electrónica.',
    PRE_PREVIEW_DISABLE: {
      TITLE: 'Vista previa no disponible',
      CONTENT:
        'Los archivos adjuntos no se pueden ver mientras escribe el mensaje. Para más información, consulte a su administrador.',
    },
    PREVIEW_DISABLE: {
      TITLE: 'Vista previa no disponible',
      CONTENT:
        'La vista previa de archivos seguros no está disponible para su grupo de usuarios. Para más información, consulte a su administrador.',
    },
    PREVIEW_SECURE_EMAIL_DISABLE: {
      TITLE: 'Vista previa de mensajes seguros',
      CONTENT:
        'La vista previa de mensajes seguros no está disponible para su grupo de usuarios. Para más información, consulte a su administrador.',
    },
    DELETE: 'Eliminar',
    DELETE_ERROR_TITLE: 'No se pudo eliminar el archivo adjunto',
    DELETE_TITLE: 'Eliminar archivo adjunto',
    DELETE_TEXT: '¿Seguro que desea eliminar este archivo adjunto?',
    UPLOAD_CHUNK_ERROR: {
      TITLE: 'Error al subir el archivo adjunto',
      CONTENT_PREFIX: 'El archivo ',
      CONTENT_POSTFIX: ' no se pudo subir. Quítelo o súbalo de nuevo.',
      AFTER_SEND: 'El archivo %file% no se pudo subir y falta en su mensaje «%message%». Envíe el archivo de nuevo.',
    },
    DOWNLOAD_BEFORE_SIGN: {
      CONTENT:
        'Se le ha pedido que firme este documento y aún no lo ha hecho. ¿Seguro que desea descargarlo sin firmar?',
      DOWNLOAD_TEXT: 'Descargar sin firmar',
      REVIEW_TEXT: 'Revisar y firmar',
    },
    DOWNLOAD_BEFORE_COMPLETE: {
      CONTENT: 'Aún faltan firmas en el documento. ¿Seguro que desea descargarlo antes de que esté completo?',
      DOWNLOAD_TEXT: 'Descargar',
      CANCEL_TEXT: 'Cancelar',
    },
    UNABLE_TO_PREVIEW: 'No se puede ver el archivo',
    UNABLE_TO_PRINT: 'No se puede imprimir el archivo',
    MOVE_TO_ESIGN: 'Enviar<br>para firma',
    MOVE_TO_SECURE: 'Archivo seguro',
    CONFIDENTIAL: {
      UNABLE_DOWNLOAD_ALL_TITLE: 'No se puede descargar todo',
      UNABLE_DOWNLOAD_ALL_TEXT: 'Los archivos adjuntos confidenciales deben descargarse uno a uno.',
    },
    FYEO: {
      FEATURE_UNABLE_TITLE: 'For Your Eyes Only (FYEO)',
      FEATURE_UNABLE_TEXT:
        ' Este mensaje está marcado como FYEO (For Your Eyes Only) y no se puede imprimir ni compartir.',
      PRINT_MESSAGE_FEATURE_UNABLE_TEXT: 'Los mensajes marcados como FYEO (For Your Eyes Only) no se pueden imprimir.',
      PRINT_ATTACHMENT_FEATURE_UNABLE_TEXT:
        'Los archivos adjuntos marcados como FYEO (For Your Eyes Only) no se pueden imprimir.',
      DOWNLOAD_ATTACHMENT_FEATURE_UNABLE_TEXT:
        'Los archivos adjuntos marcados como FYEO (For Your Eyes Only) no se pueden descargar.',
      SHARE_FEATURE_UNABLE_TITLE: 'For Your Eyes Only (FYEO)',
      SHARE_FEATURE_UNABLE_TEXT:
        'Este mensaje está marcado como FYEO (For Your Eyes Only) y no se puede imprimir, descargar ni compartir.',
      FILE_SHARE_FEATURE_UNABLE_TEXT:
        'Este archivo está marcado como FYEO (For Your Eyes Only) y no se puede imprimir, descargar ni compartir.',
    },
    ERROR_LINK_FORWARD: {
      TITLE: 'For Your Eyes Only (FYEO)',
      TEXT: 'Este mensaje está marcado como FYEO (For Your Eyes Only) y no se puede imprimir ni compartir.',
    },
    UNABLE_TO_ATTACH: {
      TITLE: 'Archivo retirado',
      TEXT: 'Este archivo se ha retirado y no se puede adjuntar.',
    },
  },
  FILE_PICKER: {
    SECURE_FILE_TITLE: 'Archivos seguros',
    ESIGNATURE_TITLE: 'Documentos para aprobar',
    GOOGLEDRIVE: 'Drive',
    SHAREPOINT: 'Sharepoint',
    UPLOAD_TITLE: 'Equipo',
    SELECT_GOOGLE_DRIVE_TITLE: 'Seleccionar de Google Drive',
    SELECT_SHAREPOINT_TITLE: 'Seleccionar de SharePoint',
    SELECT_ONEDRIVE_TITLE: 'Seleccionar de OneDrive',
    SELECT_SECURE_FILE_TITLE: 'Seleccionar archivos seguros para compartir',
    SELECT_ESIGNATURE_TITLE: 'Seleccionar documentos para aprobar',
    ATTACH_TO_SECURE_MESSAGE: 'Adjuntar al mensaje seguro',
    NO_VALID_FILE: 'No hay archivos válidos',
    LOADING: 'Cargando',
  },
  WebCam: {
    QRCODE_TITLE: 'Escanee su código QR:',
    BROWSER_TITLE: 'Navegador no compatible',
    BROWSER_DESC: 'Este navegador no permite usar la cámara. Inténtelo de nuevo con otro.',
  },
  AttachmentKeywords: [
    'adjunto archivo',
    'archivos adjuntos',
    'adjunto',
    'adjuntar',
    'archivo seguro',
    'archivos seguros',
  ],
};
