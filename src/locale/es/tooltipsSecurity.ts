/*
 * Supplies the Spanish explanations for the protection, tracking and signature options of a
 * message or campaign. It is one constant object without logic, typed against its English
 * counterpart through a type-only import that leaves no trace at run time. A text is reached by
 * situation first, then by option, then by state: COMPOSE_OPTIONS speaks to the person writing,
 * READ_OPTIONS to the person who opened the message, and GUEST_COMPOSE_OPTIONS often to a writer
 * whose user group restricts the option. The same option therefore appears several times with
 * different wording, and a change in meaning has to be carried through each group.
 */
import type { tooltipsSecurity as english } from '../en/tooltipsSecurity';
import type { Translated } from '../Locale';

/**
 * State keys pair a _TITLE with a _BODY, except TRACKING_OFF_BODY, which stands alone. The
 * unavailable state is spelled DISABLE_, DISABLED_ or SECURE_EMAIL_OFF_ depending on the entry, so
 * copy keys exactly. Under GUEST_COMPOSE_OPTIONS, ON_ may itself describe a restriction, as for
 * CONFIDENTIAL. Bodies contain HTML such as br and strong, so they need rendering as markup. Names
 * in strong repeat the labels of SECURITY_OPTIONS.TITLE; rename both together. In the compose
 * reminder text, {1}, {2} and {3} are start delay, interval and maximum duration: 2, 3 and 30 read
 * as starting after 2 days, every 3 days, for at most 30.
 */
export const tooltipsSecurity: Translated<typeof english> = {
  TRACKLEAF: 'Los detalles del mensaje muestran qué ocurre con él y le permiten elegir cómo protegerlo.',
  MESSAGE_DETAIL: 'Envíe la información confidencial en un mensaje seguro, no en un correo básico.',
  SECURITY_OPTIONS: {
    TITLE: {
      REPLY_FREEZE: 'Bloqueo de respuestas',
      REPLYALL_FREEZE: 'Bloqueo de respuestas a todos',
      FORWARD_FREEZE: 'Bloqueo de reenvíos',
      MESSAGE_FREEZE: 'Bloqueo del mensaje',
      MESSAGE_EXPIRY: 'Vencimiento del mensaje',
      SELF_DESTRUCT: 'Autodestrucción',
      RECALL_ENABLE: 'Retirada del mensaje',
      CONFIDENTIAL: 'Confidencial',
      FYEO: 'For Your Eyes Only (FYEO)',
      TRACKING: 'Seguimiento en tiempo real',
      SHARED_TRACKING: 'Seguimiento compartido',
      SHARE_TRACKING: 'Seguimiento compartido',
    },
  },
  BASIC_OPTIONS: {
    TRACKING: 'Los correos básicos no admiten el seguimiento en tiempo real',
    SHARED_TRACKING: 'Los correos básicos no admiten el seguimiento compartido',
  },
  GUEST_COMPOSE_OPTIONS: {
    REPLY_FREEZE: {
      ON_TITLE: 'Bloqueo de respuestas activado',
      ON_BODY: 'Los destinatarios no pueden responder a este mensaje.',
      OFF_TITLE: 'Restricción del grupo de usuarios',
      OFF_BODY:
        'Su grupo de usuarios no puede usar esta función.<br/><br/>El bloqueo de respuestas impide que los destinatarios respondan al mensaje.<br/><br/>Si desea usar esta función, consulte a su administrador.',
    },
    REPLYALL_FREEZE: {
      ON_TITLE: 'Bloqueo de respuestas a todos activado',
      ON_BODY: 'Los destinatarios no pueden responder a todos a la vez.',
      OFF_TITLE: 'Restricción del grupo de usuarios',
      OFF_BODY:
        'Su grupo de usuarios no puede usar esta función.<br/><br/>El bloqueo de respuestas a todos impide que los destinatarios respondan a todos a la vez.<br/><br/>Si desea usar esta función, consulte a su administrador.',
    },
    FORWARD_FREEZE: {
      ON_TITLE: 'Bloqueo de reenvíos activado',
      ON_BODY: 'Los destinatarios no pueden reenviar este mensaje.',
      OFF_TITLE: 'Restricción del grupo de usuarios',
      OFF_BODY:
        'Su grupo de usuarios no puede usar esta función.<br/><br/>El bloqueo de reenvíos impide que los destinatarios reenvíen el mensaje.<br/><br/>Si desea usar esta función, consulte a su administrador.',
    },
    MESSAGE_FREEZE: {
      ON_TITLE: 'Bloqueo del mensaje activado',
      ON_BODY: 'Los destinatarios no pueden responder a este mensaje ni reenviarlo.',
      OFF_TITLE: 'Restricción del grupo de usuarios',
      OFF_BODY:
        'Su grupo de usuarios no puede usar esta función.<br/><br/>El bloqueo del mensaje impide que los destinatarios lo respondan o lo reenvíen.<br/><br/>Si desea usar esta función, consulte a su administrador.',
    },
    MESSAGE_EXPIRY: {
      ON_TITLE: 'Vencimiento del mensaje activado',
      ON_BODY: 'Los destinatarios no podrán abrir este mensaje después de la fecha indicada.',
      OFF_TITLE: 'Restricción del grupo de usuarios',
      OFF_BODY:
        'Su grupo de usuarios no puede usar esta función.<br/><br/>El vencimiento fija la fecha a partir de la cual los destinatarios ya no pueden abrir el mensaje.<br/><br/>Si desea usar esta función, consulte a su administrador.',
    },
    SELF_DESTRUCT: {
      ON_TITLE: 'Autodestrucción activada',
      ON_BODY: 'Cada destinatario puede abrir este mensaje una sola vez.',
      OFF_TITLE: 'Restricción del grupo de usuarios',
      OFF_BODY:
        'Su grupo de usuarios no puede usar esta función.<br/><br/>Con la autodestrucción, cada destinatario puede abrir el mensaje una sola vez.<br/><br/>Si desea usar esta función, consulte a su administrador.',
    },
    CONFIDENTIAL: {
      ON_TITLE: 'Restricción del grupo de usuarios',
      ON_BODY:
        'Su grupo de usuarios no puede usar esta función.<br/><br/>Los destinatarios escriben la contraseña de su cuenta cada vez que abren este mensaje.<br/><br/>Si desea usar esta función, consulte a su administrador.',
      OFF_TITLE: 'Restricción del grupo de usuarios',
      OFF_BODY:
        'Su grupo de usuarios no puede usar esta función.<br/><br/>Con el modo confidencial, los destinatarios escriben la contraseña de su cuenta cada vez que abren el mensaje.<br/><br/>Si desea usar esta función, consulte a su administrador.',
    },
    FYEO: {
      ON_TITLE: 'Restricción del grupo de usuarios',
      ON_BODY:
        'Su grupo de usuarios no puede usar esta función.<br/><br/>Para abrir este mensaje, los destinatarios necesitan el PIN que fijó el remitente.<br/><br/>Si desea usar esta función, consulte a su administrador.',
      OFF_TITLE: 'Restricción del grupo de usuarios',
      OFF_BODY:
        'Su grupo de usuarios no puede usar esta función.<br/><br/>FYEO (For Your Eyes Only) protege el mensaje con un PIN que el remitente da a los destinatarios.<br/><br/>Si desea usar esta función, consulte a su administrador.',
    },
    TRACKING: {
      ON_TITLE: 'Restricción del grupo de usuarios',
      ON_BODY:
        'Su grupo de usuarios no puede cambiar esta opción.<br/><br/>Puede ver quién ha abierto, respondido, reenviado, impreso o eliminado este mensaje, y cuándo.<br/><br/>Si desea cambiar esta opción, consulte a su administrador.',
      OFF_TITLE: 'Seguimiento en tiempo real desactivado',
      OFF_BODY: 'No puede ver qué ocurre con este mensaje después de enviarlo.',
      DISABLED_TITLE: 'Restricción del grupo de usuarios',
      DISABLED_BODY:
        'Su grupo de usuarios no puede cambiar esta opción.<br/><br/>El seguimiento en tiempo real muestra quién ha abierto, respondido, reenviado, impreso o eliminado el mensaje, y cuándo.<br/><br/>Si desea usar esta función, consulte a su administrador.',
    },
    SHARED_TRACKING: {
      ON_TITLE: 'Restricción del grupo de usuarios',
      ON_BODY:
        'Su grupo de usuarios no puede cambiar esta opción.<br/><br/>Los destinatarios también ven los resultados del seguimiento de este mensaje.<br/><br/>Si desea cambiar esta opción, consulte a su administrador.',
      OFF_TITLE: 'Seguimiento compartido desactivado',
      OFF_BODY: 'Solo el remitente ve los resultados del seguimiento de este mensaje.',
      DISABLED_TITLE: 'Restricción del grupo de usuarios',
      DISABLED_BODY:
        'Su grupo de usuarios no puede cambiar esta opción.<br/><br/>Con el seguimiento compartido, los destinatarios también ven los resultados del seguimiento.<br/><br/>Si desea usar esta función, consulte a su administrador.',
    },
    CAMPAIGN_TRACKING: {
      ON_TITLE: 'Seguimiento en tiempo real activado',
      ON_BODY:
        'Puede ver quién ha abierto, respondido, reenviado, impreso o eliminado los mensajes de esta campaña, y cuándo.',
      OFF_TITLE: 'Seguimiento en tiempo real desactivado',
      OFF_BODY: 'No puede ver qué ocurre con los mensajes de esta campaña después de enviarlos.',
    },
    CAMPAIGN_SHARED_TRACKING: {
      ON_TITLE: 'Seguimiento compartido activado',
      ON_BODY: 'Los destinatarios también ven los resultados del seguimiento de su mensaje.',
      OFF_TITLE: 'Seguimiento compartido desactivado',
      OFF_BODY: 'Solo usted ve los resultados del seguimiento de esta campaña.',
    },
    ESIGNATURE_DEADLINE: {
      ON_TITLE: 'Restricción del grupo de usuarios',
      ON_BODY:
        'Su grupo de usuarios no puede cambiar esta opción.<br/><br/>La fecha límite fija hasta cuándo se pueden firmar sus documentos.<br/><br/>Si desea cambiar esta opción, consulte a su administrador.',
      OFF_TITLE: 'Restricción del grupo de usuarios',
      OFF_BODY:
        'Su grupo de usuarios no puede usar esta función.<br/><br/>La fecha límite fija hasta cuándo se pueden firmar sus documentos.<br/><br/>Si desea usar esta función, consulte a su administrador.',
      SECURE_EMAIL_OFF_TITLE: 'Restricción del grupo de usuarios',
      SECURE_EMAIL_OFF_BODY:
        'Su grupo de usuarios no puede usar esta función.<br/><br/>La fecha límite fija hasta cuándo se pueden firmar sus documentos.<br/><br/>Si desea usar esta función, consulte a su administrador.',
    },
    ESIGNATURE_REMINDER: {
      ON_TITLE: 'Restricción del grupo de usuarios',
      ON_BODY:
        'Su grupo de usuarios no puede cambiar esta opción.<br/><br/>Los recordatorios avisan por correo a los destinatarios de que hay documentos que esperan su firma.<br/><br/>Si desea cambiar esta opción, consulte a su administrador.',
      OFF_TITLE: 'Restricción del grupo de usuarios',
      OFF_BODY:
        'Su grupo de usuarios no puede usar esta función.<br/><br/>Los recordatorios avisan por correo a los destinatarios de que hay documentos que esperan su firma.<br/><br/>Si desea usar esta función, consulte a su administrador.',
      SECURE_EMAIL_OFF_TITLE: 'Restricción del grupo de usuarios',
      SECURE_EMAIL_OFF_BODY:
        'Su grupo de usuarios no puede usar esta función.<br/><br/>Los recordatorios avisan por correo a los destinatarios de que hay documentos que esperan su firma.<br/><br/>Si desea usar esta función, consulte a su administrador.',
    },
  },
  COMPOSE_OPTIONS: {
    REPLY_FREEZE: {
      ON_TITLE: 'Bloqueo de respuestas activado',
      ON_BODY: 'Los destinatarios no pueden responder a este mensaje.',
      OFF_TITLE: 'Bloqueo de respuestas desactivado',
      OFF_BODY:
        'Los destinatarios pueden responder a este mensaje. Para impedirlo, active <strong>Bloqueo de respuestas</strong>.',
      SECURE_EMAIL_OFF_TITLE: 'Bloqueo de respuestas no disponible',
      SECURE_EMAIL_OFF_BODY:
        'El bloqueo de respuestas impide que los destinatarios respondan al mensaje.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    REPLYALL_FREEZE: {
      ON_TITLE: 'Bloqueo de respuestas a todos activado',
      ON_BODY: 'Los destinatarios no pueden responder a todos a la vez.',
      OFF_TITLE: 'Bloqueo de respuestas a todos desactivado',
      OFF_BODY:
        'Los destinatarios pueden responder a todos a la vez. Para impedirlo, active <strong>Bloqueo de respuestas a todos</strong>.',
    },
    FORWARD_FREEZE: {
      ON_TITLE: 'Bloqueo de reenvíos activado',
      ON_BODY: 'Los destinatarios no pueden reenviar este mensaje.',
      OFF_TITLE: 'Bloqueo de reenvíos desactivado',
      OFF_BODY:
        'Los destinatarios pueden reenviar este mensaje. Para impedirlo, active <strong>Bloqueo de reenvíos</strong>.',
      SECURE_EMAIL_OFF_TITLE: 'Bloqueo de reenvíos no disponible',
      SECURE_EMAIL_OFF_BODY:
        'El bloqueo de reenvíos impide que los destinatarios reenvíen el mensaje.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    MESSAGE_FREEZE: {
      ON_TITLE: 'Bloqueo del mensaje activado',
      ON_BODY: 'Los destinatarios no pueden responder a este mensaje ni reenviarlo.',
      OFF_TITLE: 'Bloqueo del mensaje desactivado',
      OFF_BODY:
        'Los destinatarios pueden responder a este mensaje y reenviarlo. Para impedir ambas cosas, active <strong>Bloqueo del mensaje</strong>.',
      DISABLE_TITLE: 'Bloqueo del mensaje no disponible',
      DISABLE_BODY: 'El bloqueo del mensaje no está disponible',
    },
    MESSAGE_EXPIRY: {
      ON_TITLE: 'Vencimiento del mensaje activado',
      ON_BODY: 'Los destinatarios no podrán abrir este mensaje después de la fecha indicada.',
      OFF_TITLE: 'Vencimiento del mensaje desactivado',
      OFF_BODY:
        'Los destinatarios pueden abrir este mensaje en cualquier momento. Para fijar un último día, active <strong>Vencimiento del mensaje</strong>.',
      DISABLE_TITLE: 'Vencimiento del mensaje no disponible',
      DISABLE_BODY:
        'El vencimiento fija la fecha a partir de la cual los destinatarios ya no pueden abrir el mensaje.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    SELF_DESTRUCT: {
      ON_TITLE: 'Autodestrucción activada',
      ON_BODY: 'Cada destinatario puede abrir este mensaje una sola vez.',
      OFF_TITLE: 'Autodestrucción desactivada',
      OFF_BODY:
        'Los destinatarios pueden abrir este mensaje cuantas veces quieran. Para permitirlo una sola vez, active <strong>Autodestrucción</strong>.',
      DISABLE_TITLE: 'Autodestrucción no disponible',
      DISABLE_BODY:
        'Con la autodestrucción, cada destinatario puede abrir el mensaje una sola vez.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    CONFIDENTIAL: {
      ON_TITLE: 'Modo confidencial activado',
      ON_BODY: 'Los destinatarios escriben la contraseña de su cuenta cada vez que abren este mensaje.',
      OFF_TITLE: 'Modo confidencial desactivado',
      OFF_BODY:
        'Los destinatarios pueden abrir este mensaje sin escribir de nuevo su contraseña. Para pedirla cada vez, active <strong>Confidencial</strong>.',
      SECURE_EMAIL_OFF_TITLE: 'Modo confidencial no disponible',
      SECURE_EMAIL_OFF_BODY:
        'Con el modo confidencial, los destinatarios escriben la contraseña de su cuenta cada vez que abren el mensaje.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    FYEO: {
      ON_TITLE: 'FYEO activado',
      ON_BODY:
        'Para abrir este mensaje, los destinatarios necesitan el PIN que fijó el remitente.<br/>Además:<br>> Los archivos y documentos no se pueden compartir<br>> Los archivos y documentos no se pueden descargar<br>> Los archivos y documentos no se pueden imprimir<br>> Para firmar, hay que escribir de nuevo el PIN<br/> <br/>El PIN no se envía con el mensaje.',
      OFF_TITLE: 'FYEO desactivado',
      OFF_BODY:
        'Los destinatarios pueden abrir este mensaje sin PIN. Para protegerlo con uno, active <strong>FYEO</strong>.',
      SECURE_EMAIL_OFF_TITLE: 'FYEO no disponible',
      SECURE_EMAIL_OFF_BODY:
        'FYEO (For Your Eyes Only) protege el mensaje con un PIN que el remitente da a los destinatarios.<br/>Además:<br>> El mensaje no se puede reenviar<br>> Los archivos y documentos no se pueden compartir<br>> Los archivos y documentos no se pueden descargar<br>> Los archivos y documentos no se pueden imprimir<br>> Para firmar, hay que escribir de nuevo el PIN<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    TRACKING: {
      ON_TITLE: 'Seguimiento en tiempo real activado',
      ON_BODY: 'Puede ver quién ha abierto, respondido, reenviado, impreso o eliminado este mensaje, y cuándo.',
      OFF_TITLE: 'Seguimiento en tiempo real desactivado',
      OFF_BODY:
        'No puede ver qué ocurre con este mensaje después de enviarlo. Para seguirlo, active <strong>Seguimiento en tiempo real</strong>.',
      SECURE_EMAIL_OFF_TITLE: 'Seguimiento en tiempo real no disponible',
      SECURE_EMAIL_OFF_BODY:
        'El seguimiento en tiempo real muestra quién ha abierto, respondido, reenviado, impreso o eliminado el mensaje, y cuándo.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    SHARED_TRACKING: {
      ON_TITLE: 'Seguimiento compartido activado',
      ON_BODY: 'Los destinatarios también ven los resultados del seguimiento de este mensaje.',
      OFF_TITLE: 'Seguimiento compartido desactivado',
      OFF_BODY:
        'Solo usted ve los resultados del seguimiento de este mensaje. Para mostrarlos a los destinatarios, active <strong>Seguimiento compartido</strong>.',
      SECURE_EMAIL_OFF_TITLE: 'Seguimiento compartido no disponible',
      SECURE_EMAIL_OFF_BODY:
        'Con el seguimiento compartido, los destinatarios también ven los resultados del seguimiento.<br/><br/>Para activar esta función, consulte a su administrador.',
      TRACKING_OFF_BODY: 'No está disponible si el seguimiento en tiempo real está desactivado.',
    },
    CAMPAIGN_TRACKING: {
      ON_TITLE: 'Seguimiento en tiempo real activado',
      ON_BODY:
        'Puede ver quién ha abierto, respondido, reenviado, impreso o eliminado los mensajes de esta campaña, y cuándo.',
      OFF_TITLE: 'Seguimiento en tiempo real desactivado',
      OFF_BODY: 'No puede ver qué ocurre con los mensajes de esta campaña después de enviarlos.',
    },
    CAMPAIGN_SHARED_TRACKING: {
      ON_TITLE: 'Seguimiento compartido activado',
      ON_BODY: 'Los destinatarios también ven los resultados del seguimiento de su mensaje.',
      OFF_TITLE: 'Seguimiento compartido desactivado',
      OFF_BODY: 'Solo usted ve los resultados del seguimiento de esta campaña.',
    },
    ESIGNATURE_DEADLINE: {
      ON_TITLE: 'Fecha límite activada',
      ON_BODY: 'Sus documentos se pueden firmar hasta la fecha indicada.',
      OFF_TITLE: 'Fecha límite desactivada',
      OFF_BODY:
        'Sus documentos se pueden firmar en cualquier momento. Para fijar un último día, active <b>Fecha límite</b>.',
      SECURE_EMAIL_OFF_TITLE: 'Fecha límite no disponible',
      SECURE_EMAIL_OFF_BODY:
        'La fecha límite fija hasta cuándo se pueden firmar sus documentos.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    ESIGNATURE_REMINDER: {
      ON_TITLE: 'Recordatorios activados',
      ON_BODY:
        'Los destinatarios del campo PARA recibirán recordatorios automáticos por correo de que hay documentos que esperan su firma. <br/><br/>Los recordatorios empiezan después de {1} días y se envían cada {2} días, durante {3} días como máximo.',
      OFF_TITLE: 'Recordatorios desactivados',
      OFF_BODY: 'Los destinatarios no reciben recordatorios de que hay documentos que esperan su firma.',
      SECURE_EMAIL_OFF_TITLE: 'Recordatorios no disponibles',
      SECURE_EMAIL_OFF_BODY:
        'Los recordatorios avisan por correo a los destinatarios de que hay documentos que esperan su firma.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
  },
  READ_OPTIONS: {
    REPLY_FREEZE: {
      ON_TITLE: 'Bloqueo de respuestas activado',
      ON_BODY: 'No se puede responder a este mensaje.',
      OFF_TITLE: 'Bloqueo de respuestas desactivado',
      OFF_BODY: 'Puede responder a este mensaje.',
      SECURE_EMAIL_OFF_TITLE: 'Bloqueo de respuestas no disponible',
      SECURE_EMAIL_OFF_BODY:
        'El bloqueo de respuestas impide que los destinatarios respondan al mensaje.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    REPLYALL_FREEZE: {
      ON_TITLE: 'Bloqueo de respuestas a todos activado',
      ON_BODY: 'No puede responder a todos a la vez.',
      OFF_TITLE: 'Bloqueo de respuestas a todos desactivado',
      OFF_BODY: 'Puede usar «Responder a todos» en este mensaje.',
    },
    FORWARD_FREEZE: {
      ON_TITLE: 'Bloqueo de reenvíos activado',
      ON_BODY: 'Este mensaje no se puede reenviar.',
      OFF_TITLE: 'Bloqueo de reenvíos desactivado',
      OFF_BODY: 'Puede reenviar este mensaje.',
      SECURE_EMAIL_OFF_TITLE: 'Bloqueo de reenvíos no disponible',
      SECURE_EMAIL_OFF_BODY:
        'El bloqueo de reenvíos impide que los destinatarios reenvíen el mensaje.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    MESSAGE_FREEZE: {
      ON_TITLE: 'Bloqueo del mensaje activado',
      ON_BODY: 'Este mensaje no se puede responder ni reenviar.',
      OFF_TITLE: 'Bloqueo del mensaje desactivado',
      OFF_BODY: 'Puede responder a este mensaje y reenviarlo.',
      DISABLE_TITLE: 'Bloqueo del mensaje no disponible',
      DISABLE_BODY: 'El bloqueo del mensaje no está disponible.',
    },
    MESSAGE_EXPIRY: {
      ON_TITLE: 'Vencimiento del mensaje activado',
      ON_BODY:
        'El remitente ha fijado una fecha de vencimiento para este mensaje.<br/><br/>Después de esa fecha, solo el remitente podrá abrirlo.',
      OFF_TITLE: 'Vencimiento del mensaje desactivado',
      OFF_BODY:
        'El remitente no ha fijado una fecha de vencimiento para este mensaje.<br/><br/>El vencimiento fija la fecha a partir de la cual los destinatarios ya no pueden abrir el mensaje.',
      DISABLE_TITLE: 'Vencimiento del mensaje no disponible',
      DISABLE_BODY:
        'El vencimiento fija la fecha a partir de la cual los destinatarios ya no pueden abrir el mensaje.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    SELF_DESTRUCT: {
      ON_TITLE: 'Autodestrucción activada',
      ON_BODY: 'El remitente ha activado la autodestrucción de este mensaje.<br/><br/>Solo puede abrirlo una vez.',
      OFF_TITLE: 'Autodestrucción desactivada',
      OFF_BODY:
        'El remitente no ha activado la autodestrucción de este mensaje.<br/><br/>Con la autodestrucción, cada destinatario puede abrir el mensaje una sola vez.',
      SECURE_EMAIL_OFF_TITLE: 'Autodestrucción no disponible',
      SECURE_EMAIL_OFF_BODY:
        'Con la autodestrucción, cada destinatario puede abrir el mensaje una sola vez.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    CONFIDENTIAL: {
      ON_TITLE: 'Modo confidencial activado',
      ON_BODY: 'Debe escribir la contraseña de su cuenta cada vez que abra este mensaje.',
      OFF_TITLE: 'Modo confidencial desactivado',
      OFF_BODY: 'No necesita escribir de nuevo su contraseña para abrir este mensaje.',
      SECURE_EMAIL_OFF_TITLE: 'Modo confidencial no disponible',
      SECURE_EMAIL_OFF_BODY:
        'Con el modo confidencial, los destinatarios escriben la contraseña de su cuenta cada vez que abren el mensaje.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    FYEO: {
      ON_TITLE: 'FYEO activado',
      ON_BODY:
        'Para abrir este mensaje, los destinatarios necesitan el PIN que fijó el remitente.<br/>Además:<br>> Los archivos y documentos no se pueden compartir<br>> Los archivos y documentos no se pueden descargar<br>> Los archivos y documentos no se pueden imprimir<br>> Para firmar, hay que escribir de nuevo el PIN<br/> <br/>El PIN no se envía con el mensaje.',
      OFF_TITLE: 'FYEO desactivado',
      OFF_BODY:
        'FYEO (For Your Eyes Only) protege el mensaje con un PIN que el remitente da a los destinatarios.<br/>Además:<br>> El mensaje no se puede reenviar<br>> Los archivos y documentos no se pueden compartir<br>> Los archivos y documentos no se pueden descargar<br>> Los archivos y documentos no se pueden imprimir<br>> Para firmar, hay que escribir de nuevo el PIN<br/><br/>Para activar esta función, consulte a su administrador.',
      SECURE_EMAIL_OFF_TITLE: 'FYEO no disponible',
      SECURE_EMAIL_OFF_BODY:
        'FYEO (For Your Eyes Only) protege el mensaje con un PIN que el remitente da a los destinatarios.<br/>Además:<br>> El mensaje no se puede reenviar<br>> Los archivos y documentos no se pueden compartir<br>> Los archivos y documentos no se pueden descargar<br>> Los archivos y documentos no se pueden imprimir<br>> Para firmar, hay que escribir de nuevo el PIN<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    TRACKING: {
      ON_TITLE: 'Seguimiento en tiempo real activado',
      ON_BODY:
        'El remitente puede ver quién ha abierto, respondido, reenviado, impreso o eliminado este mensaje, y cuándo.',
      OFF_TITLE: 'Seguimiento en tiempo real desactivado',
      OFF_BODY: 'Nadie puede ver qué ocurre con este mensaje.',
      SECURE_EMAIL_OFF_TITLE: 'Seguimiento en tiempo real no disponible',
      SECURE_EMAIL_OFF_BODY:
        'Con el seguimiento en tiempo real, el remitente ve quién ha leído el mensaje y qué ha hecho con él. <br/><br/>Para activar esta función, consulte a su administrador.',
    },
    SHARED_TRACKING: {
      ON_TITLE: 'Seguimiento compartido activado',
      ON_BODY: 'Todos los que recibieron este mensaje pueden ver los resultados de su seguimiento.',
      OFF_TITLE: 'Seguimiento compartido desactivado',
      OFF_BODY: 'Solo el remitente puede ver los resultados del seguimiento de este mensaje.',
      SECURE_EMAIL_OFF_TITLE: 'Seguimiento compartido no disponible',
      SECURE_EMAIL_OFF_BODY:
        'Con el seguimiento compartido, el remitente decide si todos los destinatarios pueden ver quién ha leído el mensaje y qué ha hecho con él. <br/><br/>Para activar esta función, consulte a su administrador.',
    },
    CAMPAIGN_TRACKING: {
      ON_TITLE: 'Seguimiento en tiempo real activado',
      ON_BODY:
        'El remitente puede ver quién ha abierto, respondido, reenviado, impreso o eliminado los mensajes de esta campaña, y cuándo.',
      OFF_TITLE: 'Seguimiento en tiempo real desactivado',
      OFF_BODY: 'Nadie puede ver qué ocurre con los mensajes de esta campaña.',
    },
    CAMPAIGN_SHARED_TRACKING: {
      ON_TITLE: 'Seguimiento compartido activado',
      ON_BODY: 'Los destinatarios también ven los resultados del seguimiento de su mensaje.',
      OFF_TITLE: 'Seguimiento compartido desactivado',
      OFF_BODY: 'Solo el remitente puede ver los resultados del seguimiento de esta campaña.',
    },
    ESIGNATURE_DEADLINE: {
      ON_TITLE: 'Fecha límite activada',
      ON_BODY:
        'El remitente ha fijado una fecha límite para los documentos de este mensaje.<br/><br/>Después de esa fecha, ya no se pueden firmar.',
      OFF_TITLE: 'Fecha límite desactivada',
      OFF_BODY:
        'El remitente no ha fijado una fecha límite para los documentos de este mensaje.<br/><br/>La fecha límite fija hasta cuándo se pueden firmar los documentos.',
      SECURE_EMAIL_OFF_TITLE: 'Fecha límite no disponible',
      SECURE_EMAIL_OFF_BODY:
        'La fecha límite fija hasta cuándo se pueden firmar sus documentos.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
    ESIGNATURE_REMINDER: {
      ON_TITLE: 'Recordatorios activados',
      ON_BODY:
        'El remitente ha activado los recordatorios de este mensaje.<br/><br/>Los recordatorios avisan por correo a los destinatarios de que hay documentos que esperan su firma.',
      OFF_TITLE: 'Recordatorios desactivados',
      OFF_BODY:
        'El remitente no ha activado los recordatorios de este mensaje.<br/><br/>Los recordatorios avisan por correo a los destinatarios de que hay documentos que esperan su firma.',
      SECURE_EMAIL_OFF_TITLE: 'Recordatorios no disponibles',
      SECURE_EMAIL_OFF_BODY:
        'Los recordatorios avisan por correo a los destinatarios de que hay documentos que esperan su firma.<br/><br/>Para activar esta función, consulte a su administrador.',
    },
  },
  SECURE_MESSAGE_TOGGLE: {
    COMPOSE: {
      MESSAGE: 'Este mensaje solo se puede enviar como mensaje seguro',
      OUTLOOK_SECURE: 'Haga clic para enviarlo como correo básico',
      OUTLOOK_UNSECURE: 'Haga clic para enviarlo como mensaje seguro',
      GOOGLE_SECURE: 'Haga clic para enviarlo como correo básico',
      GOOGLE_UNSECURE: 'Haga clic para enviarlo como mensaje seguro',
    },
    READ: {
      SECURE: 'Este es un mensaje seguro y no se puede cambiar a correo básico',
      UNSECURE: 'Este es un correo básico',
    },
  },
  SECURE_CAMPAIGN_TOGGLE: {
    COMPOSE: {
      CAMPAIGN: 'Esta campaña solo se puede enviar como campaña segura',
    },
    READ: {
      SECURE: 'Esta es una campaña segura y no se puede cambiar',
    },
  },
};
