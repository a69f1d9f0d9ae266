import type { settings as english } from '../en/settings';
import type { Translated } from '../Locale';

export const settings: Translated<typeof english> = {
  AliasManagemnt: {
    STATUSLEVEL: {
      MASTER: 'PRINCIPAL',
      CONFIRMED: 'Confirmado',
      PASSIVE: 'Pendiente',
      PENDING: 'Pendiente',
    },
    PROMOTE: 'Hacer principal',
    REMOVE: 'Quitar',
    ERROR: {
      ACCESS_DENIED: 'No se pudo añadir el alias de correo. Para más información, consulte a su administrador.',
      EMAIL_EXISTS_AS_MASTER: 'Esta dirección ya es el correo principal de una cuenta.',
      EMAIL_EXISTS: 'Este alias de correo ya existe.',
    },
    ALIAS_REMOVED_TEXT_1: '¿Desea quitar ',
    ALIAS_REMOVED_TEXT_2: ' de sus alias de correo?',
  },
  Account: {
    NOTIFICATION_PRESET: 'Notificaciones predefinidas',
    SELECT_ALL: 'Seleccionar todo',
    UNSELECT_ALL: 'Anular selección',
    MY_WAY: 'A mi manera',
    NOTIFICATIONS: 'Notificaciones',
    EMAIL_ADDRESS: 'Correo electrónico',
    EMAIL: 'Correo',
    EMAIL_REQUIRED: 'Escriba una dirección de correo.',
    EMAIL_INVALID: 'La dirección de correo no es válida. Inténtelo de nuevo',
    FIRST_NAME: 'Nombre',
    FIRST_NAME_REQUIRED: 'Escriba un nombre.',
    LAST_NAME: 'Apellidos',
    LAST_NAME_REQUIRED: 'Escriba los apellidos.',
    LANGUAGE: 'Idioma',
    ACCOUNT_SETTINGS: 'Configuración de la cuenta',
    ACCOUNT_PREFERENCES: 'Preferencias de la cuenta',
    USER_GROUP: 'Grupo de usuarios',
    ALIASES: 'Alias',
    USER_PROFILE: 'Perfil de usuario',
    OUT_OF_OFFICE: 'Respuestas automáticas (fuera de la oficina)',
    TOOL_OPTIONS: 'Opciones de las herramientas',
    CHANGE_PASSWORD: 'Cambiar contraseña',
    ENTER_CURRENT_PASSWORD: 'Contraseña actual del portal',
    CHOOSE_NEW_PASSWORD: 'Nueva contraseña del portal',
    CONFIRM_NEW_PASSWORD: 'Confirmar nueva contraseña del portal',
    PASSWORD_POLICY_HEAD: 'Su contraseña debe tener: ',
    PASSWORD_POLICY_MAX: 'longitud máxima',
    PASSWORD_POLICY_MIN: 'longitud mínima',
    PASSWORD_POLICY_CHAR: 'caracteres',
    PASSWORD_POLICY_CAPITAL: 'mayúsculas',
    PASSWORD_POLICY_NUMERIC: 'números',
    PASSWORD_POLICY_SYMBOLS: 'símbolos',
    ENABLE_OFFICE_REPLY: 'Activar la respuesta automática',
    OFFICE_REPLY_MESSAGE: 'Mensaje de respuesta automática',
    ALLOW_AUTO_RETRIEVAL: 'Abrir automáticamente los mensajes seguros',
    HIDE_DID_YOU_KNOW_TIPS: 'Ocultar los consejos «¿Sabía que...?»',
    HIDE_ENABLE_WITH: 'Ocultar el menú «Aplicaciones»',
    SAVE_SETTINGS: 'Guardar configuración',
    TERMS_REQUIRED: 'Para completar su registro, debe aceptar la política de privacidad',
    OLD_PASSWORD_INCORRECT: 'La contraseña no es correcta',
    USER_ACCOUNT_UPDATED: 'Cuenta actualizada',
    SECURE_OPTIONS_UPDATED: 'Opciones actualizadas',
    PUSH_UPDATED: 'Notificaciones actualizadas',
    MOBILE: 'Móvil',
    DESKTOP: 'Escritorio',
    INAPP_PUSH_UPDATED: 'Notificaciones actualizadas',
    ALERTS_SETTINGS_TITLE: 'Notificaciones (correo, móvil, escritorio)',
    PUSH_SETTINGS_TITLE: 'Notificaciones en la aplicación',
    SECURE_EMAIL_OPTIONS: 'Opciones de mensajería segura',
    RECIPIENT_NOTIFICATION: 'Como destinatario, notificarme:',
    CHROME_GMAIL: 'Activar la vista integrada en Gmail',
    CHROME_OFFICE: 'Activar la vista integrada en Microsoft 365 y Outlook Web App',
    MessageSent: 'Nuevo mensaje seguro',
    MessageRecalled: 'Mensaje seguro retirado',
    AttachmentEsignSent: 'Nuevo documento que requiere mi aprobación y firma',
    SENDER_NOTIFICATION: 'Como remitente, notificarme:',
    MyMessageSent: 'Mensaje seguro enviado y entregado',
    MessageReviewed: 'Mensaje seguro consultado en Quorvel',
    MessageReceived: 'Mensaje seguro abierto (descifrado)',
    MessageReplied: 'Mensaje seguro respondido',
    MessageForwarded: 'Mensaje seguro reenviado',
    MessagePrinted: 'Mensaje seguro impreso',
    MessageDeleted: 'Mensaje seguro eliminado definitivamente',
    MessageArchived: 'Mensaje seguro archivado',
    AttachmentPreviewed: 'Archivo seguro visto e impreso (incluye los documentos para aprobar)',
    AttachmentPrinted: 'Archivo seguro impreso (incluye los documentos para aprobar)',
    AttachmentDownloaded: 'Archivo seguro descargado (incluye los documentos para aprobar)',
    AttachmentEsigned: 'Documento para aprobar firmado, completado o rechazado',
    VIEW_MORE: 'Mostrar más...',
    VIEW_LESS: 'Mostrar menos...',
    SETTINGS_UPDATED: 'La configuración se ha guardado.',
    FIELD_NOT_ALLOWED:
      'Su grupo de usuarios no permite esta acción. Para activar esta función, consulte a su administrador.',
    FIELD_MANDATORY: 'La aplicación necesita esta función para trabajar correctamente y no se puede desactivar.',
    NOTIFICATION_SERVICES_DISABLED: {
      TITLE: 'Notificaciones no disponibles',
      MESSAGE:
        'Las notificaciones no están disponibles para su grupo de usuarios. Para activarlas o saber más, consulte a su administrador.',
    },
    SIGNATURE_MESSAGE: 'Opciones de firma',
    SIGNATURE_MESSAGE_OPTIONS: 'Incluir en todas las respuestas y reenvíos',
    ALIAS_MANAGEMENT: 'Administrar alias de correo',
    ALIAS_MANAGEMENT_EXPLAIN:
      '<p>Un alias de correo es otra dirección suya. Los mensajes seguros que se envían a ella llegan a esta cuenta.<br/><br/>Para escribir desde un alias, hágalo principal. Pasará a ser su correo principal.</p>',
    ADD_EMAIL_ALIAS: 'Añadir alias de correo',
    CONFIRM_ADD_EMAIL_ALIAS: {
      TITLE: 'Añadir un alias de correo',
      DESC: 'Cuando añada el alias, enviaremos un mensaje de confirmación a {emailAddress}. Ábralo y haga clic en el enlace para confirmar que la dirección es suya.<br/><br/>Solo puede añadir alias de cuentas de correo que sean suyas.',
      CONFIRM: 'Añadir alias >>',
      CANCEL: 'Cancelar',
    },
    PASSWORD_UNCONFIRMED: {
      TITLE: 'Es posible que su contraseña haya cambiado',
      MESSAGE:
        'No hemos podido comprobar si su contraseña ha cambiado. Si se rechaza la antigua, cierre la sesión e iníciela con la nueva.',
    },
    PROMOTE_EMAIL_ALIAS: {
      TITLE: 'Hacer principal el alias de correo',
      DESC: 'Si hace de <b>{emailAddress}</b> su correo <b>principal</b>, sus próximos mensajes seguros se enviarán desde esta dirección. Si usa el complemento para Microsoft Office, elija esta dirección como cuenta predeterminada en Outlook. Confirme su contraseña actual y después elija y confirme la nueva.',
      DESC_FOR_MOBILE:
        'Si hace de <b>{emailAddress}</b> su correo <b>principal</b>, sus próximos mensajes seguros se enviarán desde esta dirección. Confirme su contraseña actual y después elija y confirme la nueva.',
      OLD_PASSWORD: 'Contraseña actual',
      NEW_PASSWORD: 'Nueva contraseña',
      NEW_PASSWORD_CONFIRM: 'Confirmar nueva contraseña',
      CONFIRM: 'Hacer principal',
      CANCEL: 'Cancelar',
      CURRENT_PASSWORD_REQUIRED: 'Escriba su contraseña actual.',
      NEW_PASSWORD_REQUIRED: 'Escriba una contraseña.',
      NEW_CONFIRM_PASSWORD_REQUIRED: 'Confirme la contraseña.',
      NEW_PASSWORD_REQUIRE_MATCH: 'Las contraseñas no coinciden. Inténtelo de nuevo.',
      INCORRECT_OLD_PASSWORD_TITLE: 'Contraseña incorrecta',
      INCORRECT_OLD_PASSWORD_MESSAGE: 'La contraseña no es correcta. Inténtelo de nuevo',
    },
    HELP_PAGE: 'Página de ayuda',
    HELP: 'Ayuda',
    MULTI_LANGUAGE: {
      TITLE: 'Cambio de idioma no disponible',
      DISABLE_CONTENT:
        'Su grupo de usuarios no puede cambiar de idioma. Para más información, consulte a su administrador.',
    },
    CANNOT_SAVE_SETTINGS: {
      TITLE: 'No se pudo guardar la configuración',
      MESSAGE:
        'La contraseña no es correcta. Inténtelo de nuevo. Si el problema continúa, consulte a su administrador.',
    },
    ALIAS_PROMOTION_SSO: {
      TITLE: 'Listo',
      MESSAGE: 'Su alias es ahora su correo principal. Para continuar, inicie sesión de nuevo.',
      CONFIRM_TEXT: 'Cerrar sesión',
    },
    ABOUT: {
      TITLE: 'Acerca de',
    },
  },
  Apps: {
    Intro: 'Use sus mensajes seguros dondequiera que trabaje.',
    Windows: {
      Outlook: {
        Title: 'Complemento para Microsoft Office',
        Description: 'Envíe mensajes seguros y archivos grandes sin salir de Outlook.',
        ACTIVATION: {
          SUCCESS:
            'Hemos enviado un mensaje de confirmación a {email_address}<br/><br/>Búsquelo en su bandeja de entrada y ábralo para activar el complemento de forma segura.<br/><br/>Si no lo ve, mire en la carpeta de correo no deseado.<br/><br/>Si no llega en 5 minutos, consulte a su administrador.',
        },
      },
      Agent: {
        Title: 'Agente de escritorio para Windows 8 o anterior',
        Description: 'Reciba avisos de nuevos mensajes seguros mientras trabaja.',
      },
      Chrome: {
        Title: 'Extensión para Google Chrome',
        Description: 'Envíe mensajes seguros desde su correo web en Google Chrome.',
      },
      QuickBooks: {
        Description: '',
      },
      Windows: 'Windows',
    },
    Mac: {
      App: {
        Title: 'Aplicación para Mac (Yosemite o posterior)',
        Description: 'Lea y envíe mensajes seguros en una aplicación para su Mac.',
      },
      Agent: {
        Title: 'Agente de escritorio para Mac (Lion o anterior)',
        Description: 'Reciba avisos de nuevos mensajes seguros mientras trabaja.',
      },
      Chrome: {
        Title: 'Extensión para Google Chrome',
        Description: 'Envíe mensajes seguros desde su correo web en Google Chrome.',
      },
      Mac: 'Mac',
    },
    Mobile: {
      iOS: {
        Title: 'Aplicación para iOS',
        Description: 'Lea, envíe y firme en su iPhone o iPad.',
      },
      Android: {
        Title: 'Aplicación para Android',
        Description: 'Lea, envíe y firme en su teléfono o tableta Android.',
      },
      BlackBerry: {
        Title: 'Aplicación para BlackBerry 10',
        Description: 'Lea, envíe y firme en su BlackBerry.',
      },
      Mobile: 'Móvil',
    },
    Linux: {
      Chrome: {
        Title: 'Extensión para Google Chrome',
      },
      Linux: 'Linux',
    },
    INSTALL: 'Instalar ahora',
  },
  AppsList: {
    Windows: {
      Outlook: {
        TITLE: 'Complemento para Microsoft Office',
        DES: 'Compatible con Outlook 2010-2019',
      },
      Office365: {
        TITLE: 'Aplicación para Microsoft 365',
        DES: 'Compatible con OWA',
      },
      Dynamics: {
        TITLE: 'Aplicación para Microsoft Dynamics',
      },
      WINDOWS: 'Windows',
    },
    Mac: {
      App: {
        TITLE: 'Aplicación para Mac',
        DES: 'Compatible con Yosemite o posterior',
      },
      MAC: 'Mac',
    },
    Mobile: {
      iOS: {
        TITLE: 'Aplicación para iOS',
        DES: 'Compatible con iOS 9.0 o posterior',
      },
      Android: {
        TITLE: 'Aplicación para Android',
        DES: 'Compatible con Android 4.0 o posterior',
      },
      Windows: {
        TITLE: 'Aplicación para Windows 10',
        DES: 'Compatible con Windows 10',
      },
      BlackBerry: {
        TITLE: 'Aplicación para BlackBerry 10',
        DES: 'Compatible con teléfonos BlackBerry 10',
      },
      MOBILE: 'Móvil',
    },
    Linux: {
      LINUX: 'Linux',
    },
    Chrome: {
      TITLE: 'Extensión para Google Chrome',
      DES: 'Compatible con OWA, Gmail, Zimbra y Quickbooks',
    },
    Salesforce: {
      TITLE: 'Aplicación para Salesforce',
    },
    Quickbooks: {
      TITLE: 'Quickbooks Online para Chrome',
    },
    COMING: 'Beta. Para empezar, consulte a su administrador.',
    INSTALL: 'Instalar ahora',
  },
  ViewSetting: {
    TITLE: 'Configuración de notificaciones',
  },
  SettingsList: {
    USER_PROFILE_INFO: {
      TITLE: 'Cambie su nombre y su idioma',
      TOOLTIP: {
        TITLE: 'Perfil de usuario',
        TEXT: 'Su nombre y sus apellidos aparecen junto a los mensajes que envía, en el panel de seguimiento de Quorvel y en los registros. Es el nombre que ven todos los usuarios y con el que firma los archivos. El idioma que elija aquí solo cambia la aplicación en su cuenta: no afecta a lo que ven los demás, y puede escribir sus mensajes en cualquier idioma.',
      },
    },
    CHANGE_PASSWORD_INFO: {
      TITLE: 'Cambie su contraseña',
      TOOLTIP: {
        TITLE: 'Contraseña',
        TEXT: 'Use una contraseña exclusiva para su cuenta segura, distinta de la de su correo básico. Es posible que su administrador exija ciertas condiciones (letras y números, una frase, etc.).',
      },
    },
    ALERTS_SETTINGS_INFO: {
      TITLE: 'Administre las notificaciones por correo, en el escritorio y en el móvil',
      TOOLTIP: {
        TITLE: 'Notificaciones',
        TEXT: 'Elija qué notificaciones desea recibir sobre la actividad de sus mensajes. Según su tipo de usuario y la configuración del portal, es posible que no pueda cambiar algunas. Si desea cambiar una de ellas, consulte a su administrador.',
      },
      MessageSent: {
        PRO_TITLE: 'Notificación de nuevo mensaje seguro',
        PRO_BODY: 'Le avisa de cada nuevo mensaje seguro.',
        GUEST_TITLE: 'Notificación de nuevo mensaje seguro',
        GUEST_BODY: 'Le avisa de cada nuevo mensaje seguro.',
        DISABLED_TITLE: 'Notificación de nuevo mensaje seguro no disponible',
        DISABLED_BODY: 'Esta notificación no está disponible. Para más información, consulte a su administrador.',
      },
      MessageRecalled: {
        PRO_TITLE: 'Notificación de mensaje seguro retirado',
        PRO_BODY: 'Le avisa cuando se retira un mensaje seguro que ha recibido.',
        GUEST_TITLE: 'Restricción del grupo de usuarios',
        GUEST_BODY:
          'Le avisa cuando se retira un mensaje seguro que ha recibido.<br/><br/>Esta notificación no está disponible para su grupo de usuarios.',
        DISABLED_TITLE: 'Notificación de mensaje seguro retirado no disponible',
        DISABLED_BODY: 'Esta notificación no está disponible. Para más información, consulte a su administrador.',
      },
      AttachmentEsignSent: {
        PRO_TITLE: 'Notificación de nuevo documento para aprobar',
        PRO_BODY: 'Le avisa cuando un nuevo documento requiere su firma.',
        GUEST_TITLE: 'Notificación de nuevo documento para aprobar',
        GUEST_BODY: 'Le avisa cuando un nuevo documento requiere su firma.',
        DISABLED_TITLE: 'Notificación de nuevo documento para aprobar no disponible',
        DISABLED_BODY: 'Esta notificación no está disponible. Para más información, consulte a su administrador.',
      },
      MyMessageSent: {
        PRO_TITLE: 'Notificación de mensaje seguro entregado',
        PRO_BODY: 'Le avisa cuando se entrega un mensaje seguro que ha enviado.',
        GUEST_TITLE: 'Restricción del grupo de usuarios',
        GUEST_BODY:
          'Le avisa cuando se entrega un mensaje seguro que ha enviado.<br/><br/>Esta notificación no está disponible para su grupo de usuarios.',
        DISABLED_TITLE: 'Notificación de mensaje seguro entregado no disponible',
        DISABLED_BODY: 'Esta notificación no está disponible. Para más información, consulte a su administrador.',
      },
      MessageReceived: {
        PRO_TITLE: 'Notificación de mensaje seguro leído',
        PRO_BODY: 'Le avisa cuando un destinatario lee su mensaje seguro.',
        GUEST_TITLE: 'Restricción del grupo de usuarios',
        GUEST_BODY:
          'Le avisa cuando un destinatario lee su mensaje seguro.<br/><br/>Esta notificación no está disponible para su grupo de usuarios.',
        DISABLED_TITLE: 'Notificación de mensaje seguro leído no disponible',
        DISABLED_BODY: 'Esta notificación no está disponible. Para más información, consulte a su administrador.',
      },
      MessageReplied: {
        PRO_TITLE: 'Notificación de mensaje seguro respondido',
        PRO_BODY: 'Le avisa cuando un destinatario responde a su mensaje seguro.',
        GUEST_TITLE: 'Restricción del grupo de usuarios',
        GUEST_BODY:
          'Le avisa cuando un destinatario responde a su mensaje seguro.<br/><br/>Esta notificación no está disponible para su grupo de usuarios.',
        DISABLED_TITLE: 'Notificación de mensaje seguro respondido no disponible',
        DISABLED_BODY: 'Esta notificación no está disponible. Para más información, consulte a su administrador.',
      },
      MessageForwarded: {
        PRO_TITLE: 'Notificación de mensaje seguro reenviado',
        PRO_BODY: 'Le avisa cuando un destinatario reenvía su mensaje seguro.',
        GUEST_TITLE: 'Restricción del grupo de usuarios',
        GUEST_BODY:
          'Le avisa cuando un destinatario reenvía su mensaje seguro.<br/><br/>Esta notificación no está disponible para su grupo de usuarios.',
        DISABLED_TITLE: 'Notificación de mensaje seguro reenviado no disponible',
        DISABLED_BODY: 'Esta notificación no está disponible. Para más información, consulte a su administrador.',
      },
      MessagePrinted: {
        PRO_TITLE: 'Notificación de mensaje seguro impreso',
        PRO_BODY: 'Le avisa cuando un destinatario imprime su mensaje seguro.',
        GUEST_TITLE: 'Restricción del grupo de usuarios',
        GUEST_BODY:
          'Le avisa cuando un destinatario imprime su mensaje seguro.<br/><br/>Esta notificación no está disponible para su grupo de usuarios.',
        DISABLED_TITLE: 'Notificación de mensaje seguro impreso no disponible',
        DISABLED_BODY: 'Esta notificación no está disponible. Para más información, consulte a su administrador.',
      },
      AttachmentPreviewed: {
        PRO_TITLE: 'Notificación de archivo seguro visto',
        PRO_BODY: 'Le avisa cuando un destinatario ve un archivo seguro o un documento que usted envió.',
        GUEST_TITLE: 'Restricción del grupo de usuarios',
        GUEST_BODY:
          'Le avisa cuando un destinatario ve un archivo seguro o un documento que usted envió.<br/><br/>Esta notificación no está disponible para su grupo de usuarios.',
        DISABLED_TITLE: 'Notificación de archivo seguro visto no disponible',
        DISABLED_BODY: 'Esta notificación no está disponible. Para más información, consulte a su administrador.',
      },
      AttachmentPrinted: {
        PRO_TITLE: 'Notificación de archivo seguro impreso',
        PRO_BODY:
          'Le avisa cuando un destinatario imprime desde la vista previa un archivo seguro o un documento que usted envió.',
        GUEST_TITLE: 'Restricción del grupo de usuarios',
        GUEST_BODY:
          'Le avisa cuando un destinatario imprime desde la vista previa un archivo seguro o un documento que usted envió.<br/><br/>Esta notificación no está disponible para su grupo de usuarios.',
        DISABLED_TITLE: 'Notificación de archivo seguro impreso no disponible',
        DISABLED_BODY: 'Esta notificación no está disponible. Para más información, consulte a su administrador.',
      },
      AttachmentDownloaded: {
        PRO_TITLE: 'Notificación de archivo seguro descargado',
        PRO_BODY: 'Le avisa cuando un destinatario descarga un archivo seguro o un documento que usted envió.',
        GUEST_TITLE: 'Restricción del grupo de usuarios',
        GUEST_BODY:
          'Le avisa cuando un destinatario descarga un archivo seguro o un documento que usted envió.<br/><br/>Esta notificación no está disponible para su grupo de usuarios.',
        DISABLED_TITLE: 'Notificación de archivo seguro descargado no disponible',
        DISABLED_BODY: 'Esta notificación no está disponible. Para más información, consulte a su administrador.',
      },
      AttachmentEsigned: {
        PRO_TITLE: 'Notificación de documento aprobado',
        PRO_BODY: 'Le avisa cuando alguien firma un documento y cuando se han reunido todas las firmas.',
        GUEST_TITLE: 'Notificación de documento aprobado',
        GUEST_BODY:
          'Le avisa, como remitente o destinatario, cuando firma uno de los firmantes o cuando han firmado todos.',
        DISABLED_TITLE: 'Notificación de documento aprobado no disponible',
        DISABLED_BODY: 'Esta notificación no está disponible. Para más información, consulte a su administrador.',
      },
    },
    ALIAS_MANAGEMENT_INFO: {
      TITLE: 'Configure y administre sus alias de correo',
      TOOLTIP: {
        TITLE: 'Alias de correo',
        TEXT: 'Si añade alias a esta cuenta, los mensajes seguros que se envíen a cualquiera de ellos llegarán a esta bandeja de entrada. Es una función avanzada que debe usarse con cuidado: la mayoría de los usuarios no la necesita. Si tiene dudas, consulte a su administrador.',
      },
    },
    OUT_OF_OFFICE_INFO: {
      TITLE: 'Administre sus respuestas automáticas',
      TOOLTIP: {
        TITLE: 'Respuestas automáticas',
        TEXT: 'Cree el mensaje que reciben quienes le escriben cuando está fuera de la oficina.',
      },
    },
    SIGNATURE_MESSAGE_INFO: {
      TITLE: 'Administre su firma de correo',
      TOOLTIP: {
        TITLE: 'Firma de correo',
        TEXT: 'Cree la firma que se añade a sus mensajes seguros. Aparecerá en los mensajes nuevos, las respuestas y los reenvíos. También puede crear una firma propia para firmar documentos. Según su tipo de usuario y la configuración del portal, es posible que no tenga acceso a las firmas electrónicas. Para más información, consulte a su administrador.',
      },
    },
    HELP_INFO: {
      TITLE: 'Consulte más información de ayuda',
      TOOLTIP: {
        TITLE: 'Ayuda en línea',
        TEXT: '¿Necesita más información? Aquí encontrará la base de conocimientos y el soporte de Quorvel.',
      },
    },
    USER_SIGNATURE: {
      TITLE: 'Administre su firma electrónica',
      TOOLTIP: {
        TITLE: 'Firma electrónica',
        TEXT: 'Elija cómo aparecen su firma y sus iniciales en los documentos que firma. Suba una imagen o dibújelas en la pantalla.',
      },
      CANVAS: {
        DRAW: 'Dibujar',
        CLEAR: 'Borrar',
        CANCEL: 'Cancelar',
        SAVE: 'Guardar',
        UPLOAD: 'Subir...',
        DEFAULT: 'Predeterminada',
      },
      MANAGE: {
        TITLE: 'Su firma y sus iniciales actuales',
        SIGNATURE: 'Firma',
        INITIALS: 'Iniciales',
        REPLACE_ADVICE: 'Esta firma y estas iniciales sustituirán a su nombre escrito en los documentos que firme.',
        REPLACE_ADVICE_MOBILE: 'Esta firma sustituirá a su nombre escrito en los documentos que firme.',
        DRAW_MY_OWN: 'Dibujar mi firma e iniciales',
        DRAW_MY_OWN_MOBILE: 'Dibujar mi firma',
        CLOSE: 'Cerrar',
      },
      SAVE_CONFIRM: {
        TITLE: 'Firma sin guardar',
        MESSAGE: 'Su firma no se ha guardado. ¿Seguro que desea continuar? Usaremos la que ya tiene guardada.',
        CONFIRM: 'Sí, usar la anterior',
        CANCEL: 'Cancelar',
      },
      EMPTY: {
        TITLE: 'No se puede guardar una firma vacía',
        MESSAGE: 'Dibuje o suba una nueva firma electrónica e inténtelo de nuevo.',
      },
    },
    HELP_ME_CHOOSE: 'Ayúdeme a elegir...',
    UPDATING: {
      CONFIRM_TEXT: 'Guardar',
      CANCEL_TEXT: 'Descartar',
      TITLE: '¿Guardar la configuración?',
      TEXT: 'Los cambios en la configuración no se han guardado. ¿Desea guardarlos?',
    },
  },
};
