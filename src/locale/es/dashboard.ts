/*
 * Supplies the Spanish wording of the dashboard as one nested constant, from the Office add-in and
 * desktop agent installation steps to the mail, calendar and connected-account texts, the activity
 * view and the feature introductions. It holds data only: nothing is computed, and a text is
 * reached by its key path, such as Google.CALENDAR.PAST for 'Eventos pasados'. The English
 * dashboard is imported purely as a type, so the import is erased at compile time and loads no
 * English text at run time. Through Translated, that type sets what this constant is checked
 * against, so a change to the English structure can surface here as a compile error.
 */
import type { dashboard as english } from '../en/dashboard';
import type { Translated } from '../Locale';

/**
 * Keys stay in English because they are the lookup path; only values are translated. Keep the
 * tokens %name%, {size} and {limit} exactly as spelled, since they mark where a value goes. Spaces
 * at the edges of fragments matter: 'En línea con ' followed by 'Dropbox' reads 'En línea con
 * Dropbox', and without the trailing space the words would run together. Many values carry HTML,
 * including elements with no text of their own, such as the portal-name span and the
 * online-help-link anchor, so their class names must survive translation. STRINGS entries have no
 * keys, only positions, so reordering them changes which text each index yields.
 */
export const dashboard: Translated<typeof english> = {
  Page: {
    OUTLOOK_ADDIN_NAME: 'Complemento para Microsoft Office',
    OUTLOOK_INSTALLATION: 'Complemento para Microsoft Office<sup>&reg;</sup>',
    OUTLOOK_TAGLINE: 'Envíe mensajes seguros desde Outlook.',
    OUTLOOK_EXPLAIN:
      'El complemento añade un botón de Trackleaf a Outlook. Escriba el mensaje como siempre y elija cómo enviarlo.',
    OUTLOOK_STEP_1_TITLE: "Paso 1 <i class='icon-close'></i> Cierre Outlook",
    OUTLOOK_STEP_1_DETAIL: '<p>Antes de empezar, guarde su trabajo y cierre Outlook.</p>',
    OUTLOOK_STEP_2_TITLE: "Paso 2 <i class='icon-download'></i> Descargue",
    OUTLOOK_STEP_2_DETAIL:
      '<p>Haga clic en el botón de abajo para descargar el complemento. Cuando termine la descarga, abra el archivo.</p>',
    OUTLOOK_STEP_3_TITLE: "Paso 3 <i class='icon-install-apps'></i> Instale",
    OUTLOOK_STEP_3_DETAIL:
      '<p>Siga los pasos que aparecen en pantalla. Si Windows pregunta si el complemento puede hacer cambios, elija <strong>Sí</strong>.</p>',
    OUTLOOK_STEP_4_TITLE: "<a name='activate'>Paso 4 <i class='icon-accept-outline'></i> Active</a>",
    OUTLOOK_STEP_4_DETAIL:
      '<p>Abra Outlook. Después haga clic en el botón de abajo o inicie sesión con su correo electrónico y su contraseña.</p>',
    DOWNLOAD_TOOLBAR: '<span>Descargar el complemento para Microsoft Office<sup>&reg;</sup></span>',
    ACTIVATE_WITH_EMAIL: "Activar con su correo de <span class='portal-name'></span>",
    ACTIVATE_WITH: 'Activar con',
    OUTLOOK_MINIMUM_SYSTEM_REQUIREMENTS: 'Requisitos mínimos del sistema',
    OUTLOOK_REQUIRE_VERSION: '<ul><li>Windows 7 o posterior</li><li>Microsoft Outlook 2010 o posterior</li></ul>',
    OUTLOOK_MORE_INFO: "Encontrará más información en la <a class='online-help-link'></a>.",
    DESKTOPAPP_INSTALLATION: 'Agente de escritorio (Windows 8 o anterior)',
    DESKTOPAPP_EXPLAIN:
      'El agente de escritorio le avisa de los nuevos mensajes seguros mientras trabaja, sin necesidad de abrir el navegador.',
    DESKTOPAPP_STEP_1_TITLE: 'Paso 1. Descargue',
    DESKTOPAPP_STEP_1_DETAIL: '<p>Haga clic en el botón de abajo para descargar el agente de escritorio.</p>',
    DESKTOPAPP_STEP_2_TITLE: 'Paso 2. Instale',
    DESKTOPAPP_STEP_2_DETAIL: '<p>Abra el archivo descargado y siga los pasos que aparecen en pantalla.</p>',
    DESKTOPAPP_STEP_3_TITLE: 'Paso 3. Inicie sesión',
    DESKTOPAPP_STEP_3_DETAIL: '<p>Inicie sesión con su correo electrónico y su contraseña.</p>',
    DESKTOPAPP_STEP_4_TITLE: 'Paso 4. ¡Listo!',
    DESKTOPAPP_STEP_4_DETAIL: '<p>El agente de escritorio le avisará cuando llegue un mensaje seguro.</p>',
    DOWNLOAD_DESKTOPAPP: 'Descargar el agente de escritorio',
    DESKTOPAPP_MINIMUM_SYSTEM_REQUIREMENTS: 'Requisitos mínimos del sistema',
    DESKTOPAPP_REQUIRE_VERSION: '<ul><li>Windows 7 o Windows 8</li></ul>',
  },
  SmartDashboard: {
    TIMELINE: 'Cronología',
    MESSAGES: 'Mensajes seguros',
    FILES: 'Archivos seguros',
    ESIGNATURES: 'Documentos para aprobar',
    CONTACTS: 'Personas',
    CAMPAIGNS: 'Campañas',
    SETTINGS: 'Configuración',
    APPS: 'Aplicaciones',
    OUTLOOK: 'Correo de Microsoft 365',
    OUTLOOKCALENDAR: 'Calendario de Microsoft 365',
    OUTLOOKDRIVE: 'OneDrive de Microsoft 365',
    SHAREPOINT: 'SharePoint',
    CALENDAR: 'Calendario',
    GOOGLE: 'Google Gmail',
    GOOGLECALENDAR: 'Google Calendar',
    GOOGLEDRIVE: 'Google Drive',
  },
  ViewDashboard: {
    COMPATABLE_MODE: '¿Tiene problemas?',
    COMPATABLE_MODE_HELP:
      'Si algo no funciona como espera, haga clic en <strong>IR</strong> para volver al correo web anterior.',
  },
  Google: {
    UNABLE_TO_CONNECT: {
      TITLE: 'No se puede conectar',
      MESSAGE: 'Inténtelo de nuevo cuando sus archivos hayan terminado de subirse.',
    },
    CONNECT: 'Conectar con G Suite',
    ACTION: {
      REPLY: 'Responder',
      REPLY_ALL: 'Responder a todos',
      FORWARD: 'Reenviar',
      PRINT: 'Imprimir',
      MOVE: 'Mover',
      DELETE: 'Eliminar',
    },
    STATUS: {
      ONLINE: 'En línea con G Suite',
      OFFLINE: 'Sin conexión con G Suite',
    },
    DISCONNECT: {
      TITLE: '¿Desconectar G Suite?',
      MESSAGE: '¿Seguro que desea desconectar G Suite?',
    },
    CALENDAR: {
      TITLE: 'Google Calendar',
      PAST: 'Eventos pasados',
      UPCOMING: 'Próximos eventos',
    },
    DOWNLOAD_FAILED: {
      TITLE: 'No se puede descargar el archivo',
      MESSAGE: 'Solo se pueden descargar archivos con contenido binario. Para los de Google Docs, use Exportar.',
    },
    DRIVE: 'Google Drive',
    TRASH: {
      TITLE: '¿Eliminar el mensaje?',
      MESSAGE: '¿Seguro que desea eliminar este mensaje de Gmail?',
    },
  },
  Mailbox: {
    FAILED: {
      MOVE: 'No se puede mover',
      DELETE: 'No se puede eliminar',
      DOWNLOAD: 'No se puede descargar',
      ANSWER: 'No se puede enviar su respuesta',
      FILES: 'No se pudieron cargar los archivos adjuntos.',
    },
    TRY_LATER: 'Su proveedor de correo no completó la solicitud. Inténtelo de nuevo.',
  },
  Outlook: {
    UNABLE_TO_CONNECT: {
      TITLE: 'No se puede conectar',
      MESSAGE: 'Inténtelo de nuevo cuando sus archivos hayan terminado de subirse.',
    },
    CONNECT: 'Conectar con Microsoft 365',
    ACTION: {
      REPLY: 'Responder',
      REPLY_ALL: 'Responder a todos',
      FORWARD: 'Reenviar',
      PRINT: 'Imprimir',
      MOVE: 'Mover',
      DELETE: 'Eliminar',
    },
    TRASH: {
      TITLE: '¿Eliminar el mensaje?',
      MESSAGE: '¿Seguro que desea eliminar este mensaje de Microsoft 365?',
    },
    STATUS: {
      ONLINE: 'En línea con Microsoft 365',
      OFFLINE: 'Sin conexión con Microsoft 365',
    },
    DISCONNECT: {
      TITLE: '¿Desconectar Microsoft 365?',
      MESSAGE: '¿Seguro que desea desconectar Microsoft 365?',
    },
    EMPTY: {
      TITLE: 'No se puede guardar una firma vacía',
      MESSAGE: 'Dibuje primero su firma o suba una imagen.',
    },
    UPLOAD_ERROR: {
      TITLE: 'Archivo no admitido',
      MESSAGE: 'La imagen debe medir menos de 200 píxeles de alto por 700 de ancho y ocupar menos de 150 KB.',
    },
    LOCK_SUBJECT: {
      TITLE: 'El asunto no se puede cambiar',
      TEXT: 'En los correos básicos, el asunto no se puede cambiar al responder ni al reenviar.',
    },
    LOCK_CONTACT: {
      TITLE: 'Los destinatarios no se pueden cambiar',
      TEXT: 'En los correos básicos, no se pueden añadir ni quitar destinatarios al responder.',
    },
    MOVE_MESSAGE: {
      TITLE: 'Mover a la carpeta...',
    },
    CALENDAR: {
      TITLE: 'Calendario de Microsoft 365',
      PAST: 'Eventos pasados',
      UPCOMING: 'Próximos eventos',
    },
    DISCARD_SECURE_MESSAGE: {
      TITLE: '¿Descartar el mensaje seguro?',
      TEXT: 'Si cambia a un correo básico, se perderán el contenido, las opciones de envío y los archivos adjuntos. ¿Seguro que desea continuar?',
      OK: 'Descartar',
      CANCEL: 'Cancelar',
    },
    DRIVE: {
      ERROR: {
        UnknownError: 'No hay ninguna cuenta con la que conectar. Consulte a su administrador.',
      },
    },
    SP: {
      ERROR: '',
      ERROR_LOGIN: '',
    },
    ONEDRIVE: 'OneDrive',
    SHAREPOINT: 'SharePoint',
    LOADING_ATTACHMENT: 'Cargando archivos adjuntos',
  },
  Resource: {
    CONNECT: 'Sin conexión',
    KEEP_CONNECT: 'Mantener la conexión: ',
    OFFLINE_WITH: 'Sin conexión con ',
    CONNECTED: 'En línea con ',
    AND: ' y ',
    PLUS: ' y ',
    OTHERS: ' más',
    DISCONNECT: {
      TITLE: '¿Desconectar %name%?',
      MESSAGE: '¿Seguro que desea desconectar %name%?',
    },
    BUTTON: {
      NOT_ENABLED: 'No disponible',
      ENABLED: 'Conectar',
      CONNECTED: 'Desconectar',
      CONNECTED_LOCK: 'Conectado',
    },
    LIST: {
      ADOBESIGN: 'Adobe Sign',
      BOX: 'Box',
      DOCUSIGN: 'DocuSign',
      DROPBOX: 'Dropbox',
      GOOGLE: 'G Suite',
      OUTLOOK: 'Microsoft 365',
      QUICKBOOKS: 'Quickbooks',
      SALESFORCE: 'SalesForce',
      ONEDRIVE: 'OneDrive',
      DRIVE: 'Drive',
      SHAREPOINT: 'SharePoint',
    },
  },
  ChromeExtension: {
    Login: {
      tabPageLogin: {
        TITLE: 'Inicie sesión',
        MESSAGE: 'Primero, inicie sesión en la página de su portal. Después, abra de nuevo la extensión.',
      },
    },
    VERSION: {
      TITLE: 'Versión de VPS no compatible',
      CONTENT: 'Esta extensión no es compatible con la versión de su portal. Consulte a su administrador.',
    },
    Quickbooks: {
      AUDIT_TRACKING_NAME: 'Registro de auditoría',
      UPLOADING: 'Subiendo...',
      AUDIT_NOT_YET: {
        TITLE: 'Aún no hay auditoría',
        CONTENT: 'La auditoría estará disponible cuando se firme el documento.',
      },
      TOOLTIPS: {
        REQUEST_APPROVAL: 'Solicitar aprobación',
        VIEW_TL: 'Ver detalles del mensaje',
      },
      ICONS: {
        RETRIEVE_NOT: 'Sin abrir',
        SIGNED_NOT: 'Sin firmar',
        ESIGN_NOT: 'Sin enviar para firma',
        VIEW: 'Ver',
        REMIND: 'Enviar recordatorio',
        RECALL: 'Retirar',
        AUDIT: 'Auditoría',
      },
      RECALLED: {
        NOTICE_TITLE: 'Mensaje retirado',
        NOTICE_SEND: 'Los destinatarios ya no pueden abrir este mensaje.',
      },
      REMINDER: {
        TITLE: '¿Enviar un recordatorio?',
        CONTENT: 'Lo recibirán todas las personas que aún no han firmado.',
        OK: 'Enviar recordatorio',
        NOTICE_TITLE: 'Recordatorio enviado',
        NOTICE_SEND: 'Lo han recibido todas las personas que aún no han firmado.',
      },
      POWERBY: {
        TEXT: 'Con tecnología de',
      },
      DASHBOARD: {
        TIME: 'En los últimos 30 días ha enviado',
        MESSAGES: 'Mensajes seguros',
        QUOTES: 'Documentos para aprobar',
        UNREAD_MESSAGE: 'Mensajes sin leer',
        APPROVED: 'Aprobados',
        WAIT_FOR_APPROVAL: 'Pendientes de aprobación',
        VIEW_MESSAGE: 'Ver mensaje',
        VIEW_QUOTE: 'Ver documento',
        LOADING: 'Cargando...',
        VIEW_AUDIT: 'Ver auditoría',
        WELCOME: 'Le damos la bienvenida',
        AUDIT_MESSAGE: 'La auditoría muestra quién ha firmado el documento y cuándo.',
      },
    },
  },
  EXIT_APP: {
    TITLE: 'Salir de la aplicación',
    TEXT: '¿Desea salir de la aplicación?',
    OK: 'Sí',
    CANCEL: 'Cancelar',
  },
  SMART_BANNER: {
    IOS: 'En App Store',
    ANDROID: 'En Google Play',
    WINDOWS: 'En la Tienda Windows',
    PRICE: {
      FREE: 'Gratis',
    },
    BUTTON: 'VER',
  },
  Calendar: {
    ACCEPT: 'Aceptar',
    MAYBE: 'Quizás',
    DECLINE: 'Rechazar',
    JOIN_MEETING_TEXT: {
      ZOOM: 'Unirse a la reunión de Zoom',
      WEBEX: 'Unirse a la reunión de WebEx',
      GOTOMEETING: 'Unirse a GoToMeeting',
      TEXT: 'Ver evento',
    },
    TITLE: 'Invitación de calendario',
    EVENT_ATTACHMENT: 'Archivos del evento:',
    TIME: {
      MONTH: 'Mes',
    },
    ADDITIONAL_TITLE: 'Información adicional',
    NOTES: 'Notas adicionales:',
    ATTENDEES: 'Asistentes:',
    LOCATION: 'Lugar:',
    SUBTITLE: {
      LOCATION: 'Lugar',
      ATTENDEE: 'Asistentes',
      NOTES: 'Notas',
    },
    TO: 'a',
  },
  Glowhall: {
    // Followed by a duration from Date.FRAME.
    HERE_IS_WHAT_HAPPENED: 'Actividad reciente:',
    HERE_IS_TO_DO: 'Novedades y tareas pendientes',
    GREETING: 'Hola, ',
    WE_HAVE_SOME_PLUGINS: 'Tenemos complementos y aplicaciones',
    WHATS_NEW: 'Novedades',
    QUICKBOOKS_NEWS: 'Ya puede enviar mensajes seguros con su cuenta de Quickbooks en línea',
    EMPTY_GLOWHALL_HOLDER: 'Aún no hay datos que mostrar, pero puede empezar por aquí.',
    ALL_APPS: 'Mostrar todas las aplicaciones',
    REFRESH: 'Recargar la actividad',
    SWITCH_VIEW: 'Tarjetas o filas',
    SHOW_TYPES: 'Mostrar tipos: ',
    NO_DATA: 'No se encontraron datos.',
    RANGE: {
      TITLE: 'Periodo',
      DAY: 'Día',
      WEEK: 'Semana',
      TWO_WEEKS: 'Dos semanas',
      MONTH: 'Mes',
    },
    COLUMNS: {
      DATE: 'Fecha',
      USER: 'Usuario',
      NAME: 'Asunto / Nombre del archivo',
      INTERACTION: 'Última interacción',
      ACTION: 'Acción',
      TO_FROM: 'Para: / De:',
    },
    CARD: {
      VIEW: 'Ver',
      SIGN: 'Firmar',
      RENOTIFY: 'Recordar',
      RENOTIFY_ROW: 'Recordar',
      RECALL: 'Retirar',
      CLEAR: 'Quitar',
      APPROVAL_REQUIRED: 'Requiere aprobación',
    },
    REMINDER: {
      TITLE: 'Recordatorio de firma electrónica',
      DISABLED: 'Los recordatorios manuales están desactivados en este portal.',
      SENT: 'Recordatorio enviado a:',
    },
    EMPTY_HOLDER: {
      MESSAGE: 'Enviar un mensaje seguro',
      FILE: 'Enviar un archivo seguro',
      DOCUMENT: 'Solicitar una firma segura',
    },
  },
  WhatsNew: {
    View1: {
      TITLE: 'Una nueva forma de navegar',
      BODY: 'Todo lo que necesita está ahora en una sola barra.',
      BUTTON_TEXT: 'Siguiente',
      FOOTER_NOTE: '* Opción del portal. Consulte a su administrador.',
      STRINGS: [
        'Conecte su cuenta de Microsoft 365 y vea en una sola lista los mensajes seguros y los correos básicos',
        'Aquí están One Drive*, Drive* y los archivos seguros',
        'Aquí están todos sus documentos para aprobar',
        'Aquí está su configuración',
        'Conecte su cuenta de Gmail y vea en una sola lista los mensajes seguros y los correos básicos',
        'Aquí encontrará sus mensajes seguros',
        'Contactos del portal',
        'Más aplicaciones aquí',
      ],
    },
    View2: {
      TITLE: 'La ficha del mensaje',
      BODY: 'Cada ficha muestra qué contiene un mensaje y qué ha ocurrido con él.',
      BUTTON_TEXT: 'Siguiente',
      STRINGS: [
        'Contacto y asunto del mensaje',
        'Hora del mensaje y si forma parte de una conversación',
        'Haga clic para ver las opciones de la ficha',
        'Mensaje seguro',
        'Número y tipo de los archivos compartidos',
        "Con cuántos contactos se ha compartido el mensaje y cuántos lo han visto<br/><span class='small-print'>haga clic para abrir el mini Trackleaf</span>",
      ],
    },
    View3: {
      TITLE: 'La ficha del archivo',
      BODY: 'Cada ficha muestra un archivo y quién lo ha visto.',
      BUTTON_TEXT: 'Cerrar',
      STRINGS: [
        'Contacto que compartió el archivo',
        'Hora en que se compartió',
        'Tipo de archivo',
        'Nombre y tamaño del archivo',
        "Con cuántos contactos se ha compartido el archivo y cuántos lo han visto<br/><span class='small-print'>haga clic para abrir el mini Trackleaf</span>",
        'Navegación de la ficha',
      ],
    },
    NewButtonTips: {
      common: {
        buttonText1: 'Entendido',
        buttonText2: 'Ver el videotutorial',
      },
      Secure_Message: {
        headerText: 'Envíe con seguridad',
        desc: 'Escriba un mensaje que solo puedan leer sus destinatarios. Verá quién lo ha abierto y podrá retirarlo.',
      },
      Invite_New_User: {
        headerText_pro: 'La seguridad es mejor</br>cuando se comparte',
        headerText_guest: 'Restricción del grupo de usuarios',
        desc_pro: 'Invite a las personas con las que trabaja. Así podrán intercambiar mensajes seguros con usted.',
        desc_guest:
          'Su grupo de usuarios no puede invitar a otras personas. Si desea invitar a alguien, consulte a su administrador.',
      },
      Share_Secure_Files: {
        headerText: 'Comparta archivos de hasta {size}',
        headerTextLimited: 'Comparta archivos <u>de hasta {size} </u> con un límite de {limit}',
        desc: 'Envíe archivos grandes con un mensaje seguro. Verá quién los ha visto o descargado.',
      },
      Document_For_Approval: {
        headerText_pro: 'Obtenga firmas electrónicas y aprobaciones',
        headerText_guest: 'Restricción del grupo de usuarios',
        desc_pro: 'Suba un documento, elija quién lo firma y siga cada firma.',
        desc_guest:
          'Su grupo de usuarios no puede solicitar firmas. Si desea enviar documentos para aprobar, consulte a su administrador.',
      },
      Scan_Qr_Code: {
        headerText: 'Escanear código QR',
        desc: 'Escanee el código de un documento impreso para saber si es auténtico.',
      },
      Audit_Document: {
        headerText: 'Verificar documento',
        desc: 'Compruebe que un documento firmado no ha cambiado y vea quién lo ha firmado.',
        desc_disabled:
          'La verificación de documentos no está disponible en este portal. Si desea usarla, consulte a su administrador.',
      },
      Bulk_Campaign: {
        headerText: 'Campañas de envío masivo seguro',
        desc_pro: 'Envíe un mensaje seguro a muchos destinatarios a la vez. Cada uno recibirá su propio mensaje.',
        desc_guest:
          'Su grupo de usuarios no puede enviar campañas. Si desea usar las campañas seguras, consulte a su administrador.',
      },
      Install_Apps: {
        headerText: 'Use una o varias de nuestras aplicaciones',
        desc: 'Use sus mensajes seguros en el teléfono, en Outlook y en el navegador.',
      },
    },
    Slides: {
      Get_Branded_Portal: {
        headerText: '<Your-logo-here>',
        desc: 'Dé a su portal el nombre, el logotipo y los colores de su empresa.',
        buttonText: 'Obtener mi portal',
      },
      Verified_Inbox: {
        headerText: 'Bandeja de entrada verificada',
        desc: 'Su portal conoce a todos los remitentes, así que puede confiar en lo que lee.',
        buttonText: '',
      },
      Invite: {
        headerText: 'Invite a las personas con las que trabaja',
        desc: 'Reciben una invitación con su primer mensaje seguro y se registran en un minuto.',
        buttonText: 'Ver cómo funciona',
      },
      SSO_Registration: {
        headerText: 'SSO (inicio de sesión único)',
        desc: 'Inicie sesión en Trackleaf con su cuenta de Microsoft o Google.* No necesita otra contraseña.',
        footerText: '*Debe usar la misma dirección de correo que recibió la invitación al portal.',
        buttonText: '',
      },
      Glowhall: {
        headerText: 'Glowhall <div> Su ventana a lo que ocurre. </div>',
        desc: 'Vea de un vistazo quién ha leído sus mensajes, qué espera su firma y qué hay de nuevo.',
        buttonText: 'Ir a Glowhall',
      },
      Recall: {
        headerText: 'Retire un mensaje',
        desc: '¿Lo envió a la persona equivocada? Retírelo y nadie podrá volver a abrirlo.',
        buttonText: 'Ver mis mensajes enviados',
      },
      ESignatures: {
        headerText: 'Firmas electrónicas',
        desc: 'Envíe un documento, haga que se firme en línea y conserve la prueba.',
        buttonText: 'Solicitar una firma',
      },
      Share_Large_Files: {
        headerText: 'Comparta archivos grandes',
        desc: 'Envíe archivos demasiado grandes para el correo normal y vea quién los ha descargado.',
        buttonText: 'Compartir un archivo',
      },
      Mobile_Ready: {
        headerText: 'Listo para su teléfono',
        desc: 'Lea, escriba y firme dondequiera que esté.',
        buttonText: 'Ver las aplicaciones',
        andMore: 'y más',
      },
      Chrome_Extension: {
        headerText: 'Extensión para Google Chrome',
        desc: 'Envíe mensajes seguros con Trackleaf desde cualquier página.',
        buttonText: 'Instalar la extensión',
        footerText: 'Necesita el navegador Google Chrome.',
      },
      Outlook_AddIn: {
        headerText: 'Complemento para Microsoft Office',
        desc: 'Envíe mensajes seguros con Trackleaf sin salir de Outlook.',
        buttonText: 'Instalar el complemento',
        footerText: 'Necesita Microsoft Outlook para Windows.',
      },
      Campaigns: {
        headerText: 'Campañas seguras</br>con la potencia de Trackleaf',
        desc: 'Envíe un mensaje seguro a todos sus clientes a la vez y siga cada uno con Trackleaf.',
        buttonText: 'Solicitar una demostración',
      },
    },
  },
};
