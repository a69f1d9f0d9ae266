/*
 * German wording for the tooltips that explain tracking of messages, files and documents to be
 * signed, along with their attachments, labels, dates, identifiers and states. It is one constant
 * object of nested string entries with no logic, so a text is reached purely by its key path, such
 * as FILE_TRACKING, then SHARED, then CONTENT. The English table supplies the type that this
 * object is checked against, which makes the keys a contract between the languages while the
 * values are free to differ. Both imports are type-only and vanish when compiled, so loading the
 * German texts does not load the English ones.
 */
import type { tooltipsTracking as english } from '../en/tooltipsTracking';
import type { Translated } from '../Locale';

/**
 * Change the wording but keep keys and placeholders exactly: name, date and time stand in angle
 * brackets, while the attachment limit uses {size} in braces. Nothing here fills them in; they may
 * move within a sentence to suit German word order, as REVIEWED does by putting date and time
 * before the object. UNSIGNED.MESSAGE, UNABLE_FOR_REMINDER and UNVIEW.MESSAGE lack a subject and
 * start with a space, so trimming them would join them to a name placed in front. The state
 * explanations are repeated in full, so rewording one means editing five message copies, four file
 * copies or three document copies.
 */
export const tooltipsTracking: Translated<typeof english> = {
  FILE_TRACKING: {
    SENT: {
      TITLE: 'Zeigt an, dass der Benutzer eine Datei erhalten hat.',
    },
    REVIEWED: {
      TITLE: 'Zeigt an, dass der Benutzer die Details dieser Datei eingesehen hat.',
      CONTENT: '<b><name></b> hat am <b><date></b> um <b><time></b> die <b>Details</b> dieser Datei <b>eingesehen</b>.',
    },
    PREVIEWED: {
      TITLE: 'Zeigt an, dass der Benutzer die Datei angesehen hat.',
      CONTENT: '<b><name></b> hat diese Datei am <b><date></b> um <b><time></b> <b>angesehen</b>.',
      DISABLED: 'Vorschau der Datei nicht verfügbar',
    },
    DOWNLOADED: {
      TITLE: 'Zeigt an, dass der Benutzer die Datei heruntergeladen hat.',
      CONTENT: '<b><name></b> hat diese Datei am <b><date></b> um <b><time></b> <b>heruntergeladen</b>.',
    },
    SHARED: {
      TITLE: 'Zeigt an, dass der Benutzer die Datei geteilt hat.',
      CONTENT: '<b><name></b> hat diese Datei am <b><date></b> um <b><time></b> <b>geteilt</b>.',
      DISABLED: 'Teilen der Datei nicht verfügbar',
    },
    PRINTED: {
      TITLE: 'Zeigt an, dass der Benutzer die Datei gedruckt hat.',
      CONTENT: '<b><name></b> hat diese Datei am <b><date></b> um <b><time></b> <b>gedruckt</b>.',
      DISABLED: 'Drucken der Datei nicht verfügbar',
    },
    DELETED: {
      TITLE: 'Zeigt an, dass der Benutzer die Datei gelöscht hat.',
      CONTENT: '<b><name></b> hat diese Datei am <b><date></b> um <b><time></b> <b>gelöscht</b>.',
    },
    RECALLED: {
      TITLE: 'Diese Datei ist nicht mehr verfügbar, weil ihre Nachricht zurückgerufen wurde.',
      CONTENT: '<b><name></b> hat diese Datei am <b><date></b> um <b><time></b> <b>zurückgerufen</b>.',
    },
    DISABLEDTRACKING: {
      TITLE: 'Die Echtzeit-Nachverfolgung ist für diese sichere Datei ausgeschaltet.',
      CONTENT: 'Niemand sieht, was mit dieser Datei geschieht.',
    },
    NOSHARETRACKING: {
      TITLE: 'Die Nachverfolgung dieser sicheren Datei wird nicht geteilt.',
      CONTENT: 'Nur der Absender sieht, was mit dieser Datei geschieht.',
    },
    SECURE_EMAIL_DISABLED_FILE:
      'Mit der Echtzeit-Nachverfolgung sieht der Absender, wer diese Datei angesehen hat und was mit ihr geschieht. <br/><br/>Wenn Sie die Echtzeit-Nachverfolgung nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    GUEST: {
      SHARED: {
        TITLE: 'Einschränkung Ihrer Benutzergruppe',
        CONTENT: 'In Ihrer Benutzergruppe können Sie nicht sehen, wer diese Datei geteilt hat.',
      },
      PRINTED: {
        TITLE: 'Einschränkung Ihrer Benutzergruppe',
        CONTENT: 'In Ihrer Benutzergruppe können Sie nicht sehen, wer diese Datei gedruckt hat.',
      },
      DELETED: {
        TITLE: 'Einschränkung Ihrer Benutzergruppe',
        CONTENT: 'In Ihrer Benutzergruppe können Sie nicht sehen, wer diese Datei gelöscht hat.',
      },
    },
  },
  DOCUMENT_TRACKING: {
    SENT: {
      TITLE: 'Zeigt an, dass der Benutzer ein Dokument zur Unterschrift erhalten hat.',
    },
    DECLINED: {
      TITLE: 'Zeigt an, dass der Benutzer die Unterschrift des Dokuments abgelehnt hat.',
    },
    REVIEWED: {
      TITLE: 'Zeigt an, dass der Benutzer die Details dieses Dokuments eingesehen hat.',
      CONTENT:
        '<b><name></b> hat am <b><date></b> um <b><time></b> die <b>Details</b> dieses Dokuments <b>eingesehen</b>.',
    },
    PREVIEWED: {
      TITLE: 'Zeigt an, dass der Benutzer das Dokument angesehen hat.',
      CONTENT: '<b><name></b> hat dieses Dokument am <b><date></b> um <b><time></b> <b>angesehen</b>.',
    },
    DOWNLOADED: {
      TITLE: 'Zeigt an, dass der Benutzer das Dokument heruntergeladen hat.',
      CONTENT: '<b><name></b> hat dieses Dokument am <b><date></b> um <b><time></b> <b>heruntergeladen</b>.',
    },
    ESIGNED: {
      TITLE: 'Zeigt an, dass der Benutzer das Dokument unterschrieben hat.',
      CONTENT: '<b><name></b> hat dieses Dokument am <b><date></b> um <b><time></b> <b>unterschrieben</b>.',
    },
    PRINTED: {
      TITLE: 'Zeigt an, dass der Benutzer das Dokument gedruckt hat.',
      CONTENT: '<b><name></b> hat dieses Dokument am <b><date></b> um <b><time></b> <b>gedruckt</b>.',
    },
    REMINDED: {
      TITLE: 'Zeigt an, dass der Benutzer an dieses Dokument erinnert wurde.',
      CONTENT: '<b><name></b> wurde am <b><date></b> um <b><time></b> an dieses Dokument <b>erinnert</b>.',
    },
    DELETED: {
      TITLE: 'Zeigt an, dass der Benutzer das Dokument gelöscht hat.',
      CONTENT: '<b><name></b> hat dieses Dokument am <b><date></b> um <b><time></b> <b>gelöscht</b>.',
    },
    RECALLED: {
      TITLE: 'Dieses Dokument ist nicht mehr verfügbar, weil seine Nachricht zurückgerufen wurde.',
      CONTENT: '<b><name></b> hat dieses Dokument am <b><date></b> um <b><time></b> <b>zurückgerufen</b>.',
    },
    DISABLEDTRACKING: {
      TITLE: 'Die Echtzeit-Nachverfolgung ist für dieses Dokument ausgeschaltet.',
      CONTENT: 'Niemand sieht, was mit diesem Dokument geschieht.',
    },
    NOSHARETRACKING: {
      TITLE: 'Die Nachverfolgung dieses Dokuments wird nicht geteilt.',
      CONTENT: 'Nur der Absender sieht, was mit diesem Dokument geschieht.',
    },
    DISABLEDTRACKINGS: {
      ESIGNATURE_VIEWER: 'Dieser Empfänger muss nicht unterschreiben.',
      ESIGNATURE_DEADLINE_PASSED: 'Die Frist für das Dokument ist abgelaufen.',
      ESIGNATURE_DECLINED: 'hat das Dokument abgelehnt.',
      ESIGNATURE_SIGNED: 'Dieser Benutzer hat das Dokument bereits unterschrieben.',
    },
    SECURE_EMAIL_DISABLED_DOCUMENT:
      'Mit der Echtzeit-Nachverfolgung sieht der Absender, wer dieses Dokument angesehen hat und was mit ihm geschieht. <br/><br/>Wenn Sie die Echtzeit-Nachverfolgung nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    UNSIGNED: {
      MESSAGE: ' hat Ihr Dokument noch nicht unterschrieben. Möchten Sie eine Erinnerung senden?',
      RESEND: 'Erinnerung senden',
      RESEND_ALL: 'Alle erinnern, deren Unterschrift fehlt',
      UNABLE_FOR_REMINDER: ' muss dieses Dokument nicht unterschreiben.',
      UNABLE_FOR_REMINDER_DEADLINE:
        'Die Frist zur Unterschrift ist abgelaufen. Sie können keine Erinnerung mehr senden.',
    },
    GUEST: {
      PRINTED: {
        TITLE: 'Einschränkung Ihrer Benutzergruppe',
        CONTENT: 'In Ihrer Benutzergruppe können Sie nicht sehen, wer das Dokument gedruckt hat.',
      },
      DELETED: {
        TITLE: 'Einschränkung Ihrer Benutzergruppe',
        CONTENT: 'In Ihrer Benutzergruppe können Sie nicht sehen, wer das Dokument gelöscht hat.',
      },
    },
  },
  TRACKING: {
    SENT: {
      TITLE: 'Zeigt an, dass der Benutzer eine neue Nachricht erhalten hat.',
    },
    REVIEWED: {
      TITLE: 'Zeigt an, dass der Benutzer die Nachrichtendetails eingesehen hat.',
      CONTENT:
        '<b><name></b> hat am <b><date></b> um <b><time></b> die <b>Details</b> dieser sicheren Nachricht <b>eingesehen</b>.',
    },
    RETRIEVED: {
      TITLE: 'Zeigt an, dass der Benutzer die sichere Nachricht abgerufen (entschlüsselt) hat.',
      CONTENT: '<b><name></b> hat diese sichere Nachricht am <b><date></b> um <b><time></b> <b>abgerufen</b>.',
    },
    REPLIED: {
      TITLE: 'Zeigt an, dass der Benutzer die sichere Nachricht beantwortet hat.',
      CONTENT: '<b><name></b> hat diese sichere Nachricht am <b><date></b> um <b><time></b> <b>beantwortet</b>.',
    },
    FORWARD: {
      TITLE: 'Zeigt an, dass der Benutzer die sichere Nachricht weitergeleitet hat.',
      CONTENT: '<b><name></b> hat diese sichere Nachricht am <b><date></b> um <b><time></b> <b>weitergeleitet</b>.',
    },
    PRINTED: {
      TITLE: 'Zeigt an, dass der Benutzer die sichere Nachricht gedruckt hat.',
      CONTENT: '<b><name></b> hat diese sichere Nachricht am <b><date></b> um <b><time></b> <b>gedruckt</b>.',
    },
    DELETED: {
      TITLE: 'Zeigt an, dass der Benutzer die sichere Nachricht gelöscht hat.',
      CONTENT: '<b><name></b> hat diese sichere Nachricht am <b><date></b> um <b><time></b> <b>gelöscht</b>.',
    },
    RECALLED: {
      TITLE: 'Diese sichere Nachricht wurde zurückgerufen.',
      CONTENT: '<b><name></b> hat diese sichere Nachricht am <b><date></b> um <b><time></b> <b>zurückgerufen</b>.',
    },
    DISABLEDTRACKING: {
      TITLE: 'Die Echtzeit-Nachverfolgung ist für diese sichere Nachricht ausgeschaltet.',
      CONTENT: 'Niemand sieht, was mit dieser Nachricht geschieht.',
    },
    NOSHARETRACKING: {
      TITLE: 'Die Nachverfolgung dieser sicheren Nachricht wird nicht geteilt.',
      CONTENT: 'Nur der Absender sieht, was mit dieser Nachricht geschieht.',
    },
    UNSECURE_EMAIL_DISABLED: {
      TITLE: 'Normale E-Mail',
      CONTENT: 'Die Echtzeit-Nachverfolgung ist nur für sichere Nachrichten verfügbar.',
    },
    SECURE_EMAIL_DISABLED:
      'Mit der Echtzeit-Nachverfolgung sieht der Absender, wer diese Nachricht gelesen hat und was mit ihr geschieht. <br/><br/>Wenn Sie die Echtzeit-Nachverfolgung nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    SECURE_EMAIL_DISABLED_FILE:
      'Mit der Echtzeit-Nachverfolgung sieht der Absender, wer diese Datei angesehen hat und was mit ihr geschieht. <br/><br/>Wenn Sie die Echtzeit-Nachverfolgung nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    UNVIEW: {
      MESSAGE: ' hat Ihre Nachricht noch nicht angesehen. Möchten Sie die Benachrichtigung erneut senden?',
      RESEND: 'Ja, erneut benachrichtigen',
      RESEND_ALL: 'Alle benachrichtigen, die noch nicht gelesen haben',
    },
    GUEST: {
      REPLIED: {
        TITLE: 'Einschränkung Ihrer Benutzergruppe',
        CONTENT: 'In Ihrer Benutzergruppe können Sie nicht sehen, wer auf diese Nachricht geantwortet hat.',
      },
      FORWARD: {
        TITLE: 'Einschränkung Ihrer Benutzergruppe',
        CONTENT: 'In Ihrer Benutzergruppe können Sie nicht sehen, wer diese Nachricht weitergeleitet hat.',
      },
      PRINTED: {
        TITLE: 'Einschränkung Ihrer Benutzergruppe',
        CONTENT: 'In Ihrer Benutzergruppe können Sie nicht sehen, wer diese Nachricht gedruckt hat.',
      },
      DELETED: {
        TITLE: 'Einschränkung Ihrer Benutzergruppe',
        CONTENT: 'In Ihrer Benutzergruppe können Sie nicht sehen, wer diese Nachricht gelöscht hat.',
      },
    },
  },
  ATTACHMENTS: {
    LIMIT: {
      TITLE: 'Große sichere Dateien',
      CONTENT:
        'Ziehen Sie große Dateien in den Bereich oben oder klicken Sie ihn an, um Dateien auszuwählen. Die Empfänger können sie ansehen oder herunterladen.',
    },
    VIEW: {
      TITLE: 'Große sichere Dateien',
      CONTENT: 'Die sicheren Dateien dieser Nachricht stehen oben. Sie können sie ansehen oder herunterladen.',
    },
    SECURE_EMAIL_DISABLED: {
      TITLE: 'Sichere Dateien sind deaktiviert',
      CONTENT:
        'Anhänge dürfen zurzeit höchstens {size} groß sein. <br/><br/>Mit sicheren Dateien kann der Absender jeder Nachricht Dateien beifügen. <br/><br/>Wenn Sie sichere Dateien nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
  },
  LABELS: {
    VIEW: {
      TITLE: 'Labels',
      CONTENT: 'Mit Labels finden Sie diese Nachricht leichter wieder. Nur Sie können sie sehen.',
    },
    DISABLED: {
      TITLE: 'Labels sind deaktiviert',
      CONTENT:
        'Mit Labels finden Sie Ihre Nachrichten leichter wieder.<br/><br/>Wenn Sie Labels nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
  },
  MSG_ID: {
    TITLE: 'Vorgangsnummer',
    CONTENT:
      'Jede sichere Nachricht hat eine eindeutige Kennung (Vorgangsnummer oder GUID). Klicken Sie darauf, um die Angaben für den Support zu kopieren.',
  },
  TRACKING_METHOD: {
    TITLE: 'Versandart',
    CONTENT: 'Zeigt, ob diese Nachricht als sichere Nachricht oder als normale E-Mail gesendet wurde.',
  },
  TRACKING_STATUS: {
    STATUS_ACTIVE: {
      TITLE: 'Diese Nachricht ist <b>aktiv</b>',
      CONTENT:
        'Eine Nachricht kann einen von fünf Zuständen haben.<br/><br/><b>Aktiv</b>: Die Nachricht kann geöffnet werden.<br/><br/><b>Entwurf</b>: Die Nachricht wurde noch nicht gesendet.<br/><br/><b>Abgelaufen</b>: Die Nachricht kann von ihren <b>Empfängern</b> nicht mehr geöffnet werden.<br/><br/><b>Zurückgerufen</b>: Der Absender hat die Nachricht zurückgerufen. Niemand kann sie öffnen.<br/><br/><b>Vernichtet</b>: Die Nachricht wurde endgültig gelöscht.',
    },
    STATUS_DRAFT: {
      TITLE: 'Diese Nachricht ist ein <b>Entwurf</b>',
      CONTENT:
        'Eine Nachricht kann einen von fünf Zuständen haben.<br/><br/><b>Aktiv</b>: Die Nachricht kann geöffnet werden.<br/><br/><b>Entwurf</b>: Die Nachricht wurde noch nicht gesendet.<br/><br/><b>Abgelaufen</b>: Die Nachricht kann von ihren <b>Empfängern</b> nicht mehr geöffnet werden.<br/><br/><b>Zurückgerufen</b>: Der Absender hat die Nachricht zurückgerufen. Niemand kann sie öffnen.<br/><br/><b>Vernichtet</b>: Die Nachricht wurde endgültig gelöscht.',
    },
    STATUS_EXPIRED: {
      TITLE: 'Diese Nachricht ist <b>abgelaufen</b>',
      CONTENT:
        'Eine Nachricht kann einen von fünf Zuständen haben.<br/><br/><b>Aktiv</b>: Die Nachricht kann geöffnet werden.<br/><br/><b>Entwurf</b>: Die Nachricht wurde noch nicht gesendet.<br/><br/><b>Abgelaufen</b>: Die Nachricht kann von ihren <b>Empfängern</b> nicht mehr geöffnet werden.<br/><br/><b>Zurückgerufen</b>: Der Absender hat die Nachricht zurückgerufen. Niemand kann sie öffnen.<br/><br/><b>Vernichtet</b>: Die Nachricht wurde endgültig gelöscht.',
    },
    STATUS_RECALLED: {
      TITLE: 'Diese Nachricht wurde <b>zurückgerufen</b>',
      CONTENT:
        'Eine Nachricht kann einen von fünf Zuständen haben.<br/><br/><b>Aktiv</b>: Die Nachricht kann geöffnet werden.<br/><br/><b>Entwurf</b>: Die Nachricht wurde noch nicht gesendet.<br/><br/><b>Abgelaufen</b>: Die Nachricht kann von ihren <b>Empfängern</b> nicht mehr geöffnet werden.<br/><br/><b>Zurückgerufen</b>: Der Absender hat die Nachricht zurückgerufen. Niemand kann sie öffnen.<br/><br/><b>Vernichtet</b>: Die Nachricht wurde endgültig gelöscht.',
    },
    STATUS_SHREDDED: {
      TITLE: 'Diese Nachricht wurde <b>vernichtet</b>',
      CONTENT:
        'Eine Nachricht kann einen von fünf Zuständen haben.<br/><br/><b>Aktiv</b>: Die Nachricht kann geöffnet werden.<br/><br/><b>Entwurf</b>: Die Nachricht wurde noch nicht gesendet.<br/><br/><b>Abgelaufen</b>: Die Nachricht kann von ihren <b>Empfängern</b> nicht mehr geöffnet werden.<br/><br/><b>Zurückgerufen</b>: Der Absender hat die Nachricht zurückgerufen. Niemand kann sie öffnen.<br/><br/><b>Vernichtet</b>: Die Nachricht wurde endgültig gelöscht.',
    },
  },
  TRACKING_SENT: {
    TITLE: 'Sendedatum',
    CONTENT: 'Tag und Uhrzeit, zu der diese Nachricht gesendet wurde.',
  },
  TRACKING_SENDER: {
    TITLE: 'Absender',
    CONTENT: 'Die Person, die diese Nachricht gesendet hat.',
  },
  TRACKING_ARCHIVE: {
    TITLE: 'Archivierungsdatum',
    CONTENT: 'Der Tag, an dem diese Nachricht archiviert wurde. Ohne Datum ist sie nicht archiviert.',
  },
  MESSAGE_RETENTION: {
    TITLE: 'Aufbewahrung',
    CONTENT:
      'Bis zu diesem Datum wird die Nachricht aufbewahrt und danach endgültig gelöscht.<br/><br/>Ohne Datum wird sie unbegrenzt aufbewahrt.',
  },
  MESSAGE_FREEZE: {
    TITLE: 'Beginn der Vollsperre',
    CONTENT: 'Ab diesem Datum kann die Nachricht weder beantwortet noch weitergeleitet werden.',
  },
  MESSAGE_EXPIRY: {
    TITLE: 'Ablaufdatum der Nachricht',
    CONTENT:
      'An diesem Datum läuft die Nachricht ab. Danach sind ihr Inhalt, die Dateien und die Dokumente zur Unterschrift nicht mehr verfügbar.<br/><br/>Ohne Datum läuft die Nachricht nicht ab.',
  },
  CAMPAIGN_MESSAGE_EXPIRY: {
    TITLE: 'Ablaufdatum der Kampagne',
    CONTENT:
      'An diesem Datum läuft die Kampagne ab. Danach sind der Inhalt der Nachrichten, die Dateien und die Dokumente zur Unterschrift nicht mehr verfügbar.<br><br>Ohne Datum läuft die Kampagne nicht ab.',
  },
  FILE_METHOD: {
    TITLE: 'Versandart',
    CONTENT: 'Zeigt, wie diese Datei gesendet wurde.',
  },
  FILE_STATUS: {
    STATUS_ACTIVE: {
      TITLE: 'Diese Datei ist <b>aktiv</b>',
      CONTENT:
        'Eine Datei kann einen von vier Zuständen haben.<br/><br/><b>Aktiv</b>: Die Datei kann geöffnet werden.<br/><br/><b>Gelöscht</b>: Der Besitzer hat die Datei gelöscht.<br/><br/><b>Abgelaufen</b>: Die Datei kann von ihren Empfängern nicht mehr geöffnet werden.<br/><br/><b>Vernichtet</b>: Die Datei wurde endgültig gelöscht.',
    },
    STATUS_DRAFT: {
      TITLE: '',
      CONTENT: '',
    },
    STATUS_EXPIRED: {
      TITLE: 'Diese Datei ist <b>abgelaufen</b>',
      CONTENT:
        'Eine Datei kann einen von vier Zuständen haben.<br/><br/><b>Aktiv</b>: Die Datei kann geöffnet werden.<br/><br/><b>Gelöscht</b>: Der Besitzer hat die Datei gelöscht.<br/><br/><b>Abgelaufen</b>: Die Datei kann von ihren Empfängern nicht mehr geöffnet werden.<br/><br/><b>Vernichtet</b>: Die Datei wurde endgültig gelöscht.',
    },
    STATUS_RECALLED: {
      TITLE: '',
      CONTENT: '',
    },
    STATUS_DELETED: {
      TITLE: 'Diese Datei wurde <b>gelöscht</b>',
      CONTENT:
        'Eine Datei kann einen von vier Zuständen haben.<br/><br/><b>Aktiv</b>: Die Datei kann geöffnet werden.<br/><br/><b>Gelöscht</b>: Der Besitzer hat die Datei gelöscht.<br/><br/><b>Abgelaufen</b>: Die Datei kann von ihren Empfängern nicht mehr geöffnet werden.<br/><br/><b>Vernichtet</b>: Die Datei wurde endgültig gelöscht.',
    },
    STATUS_SHREDDED: {
      TITLE: 'Diese Datei wurde <b>vernichtet</b>',
      CONTENT:
        'Eine Datei kann einen von vier Zuständen haben.<br/><br/><b>Aktiv</b>: Die Datei kann geöffnet werden.<br/><br/><b>Gelöscht</b>: Der Besitzer hat die Datei gelöscht.<br/><br/><b>Abgelaufen</b>: Die Datei kann von ihren Empfängern nicht mehr geöffnet werden.<br/><br/><b>Vernichtet</b>: Die Datei wurde endgültig gelöscht.',
    },
  },
  FILE_DATE: {
    TITLE: 'Datum des Hochladens',
    CONTENT: 'Tag und Uhrzeit, zu der diese Datei hochgeladen wurde.',
  },
  FILE_BY: {
    TITLE: 'Hochgeladen von',
    CONTENT: 'Die Person, die diese Datei hochgeladen hat.',
  },
  FILE_FORMAT: {
    TITLE: 'Dateiformat',
    CONTENT: 'Der Typ dieser Datei, zum Beispiel PDF.',
  },
  FILE_SIZE: {
    TITLE: 'Dateigröße',
    CONTENT: 'Die Größe dieser Datei.',
  },
  FILE_ARCHIVE: {
    TITLE: 'Archivierungsdatum',
    CONTENT: 'Der Tag, an dem diese Datei archiviert wurde.<br/><br/>Ohne Datum ist sie nicht archiviert.',
  },
  FILE_GUID: {
    TITLE: 'Vorgangsnummer',
    CONTENT:
      'Jede sichere Datei hat eine eindeutige Kennung (Vorgangsnummer oder GUID). Klicken Sie darauf, um die Angaben für den Support zu kopieren.',
  },
  DOCUMENT_METHOD: {
    TITLE: 'Versandart',
    CONTENT: 'Zeigt, wie dieses Dokument gesendet wurde.',
  },
  DOCUMENT_STATUS: {
    STATUS_ACTIVE: {
      TITLE: 'Dieses Dokument ist <b>aktiv</b>',
      CONTENT:
        'Ein Dokument kann einen von drei Zuständen haben.<br/><br/><b>Aktiv</b>: Das Dokument kann geöffnet werden.<br/><br/><b>Gelöscht</b>: Der Besitzer hat das Dokument gelöscht.<br/><br/><b>Vernichtet</b>: Das Dokument wurde endgültig gelöscht.',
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
      TITLE: 'Dieses Dokument wurde <b>gelöscht</b>',
      CONTENT:
        'Ein Dokument kann einen von drei Zuständen haben.<br/><br/><b>Aktiv</b>: Das Dokument kann geöffnet werden.<br/><br/><b>Gelöscht</b>: Der Besitzer hat das Dokument gelöscht.<br/><br/><b>Vernichtet</b>: Das Dokument wurde endgültig gelöscht.',
    },
    STATUS_SHREDDED: {
      TITLE: 'Dieses Dokument wurde <b>vernichtet</b>',
      CONTENT:
        'Ein Dokument kann einen von drei Zuständen haben.<br/><br/><b>Aktiv</b>: Das Dokument kann geöffnet werden.<br/><br/><b>Gelöscht</b>: Der Besitzer hat das Dokument gelöscht.<br/><br/><b>Vernichtet</b>: Das Dokument wurde endgültig gelöscht.',
    },
  },
  DOCUMENT_DATE: {
    TITLE: 'Datum des Hochladens',
    CONTENT: 'Tag und Uhrzeit, zu der dieses Dokument hochgeladen wurde.',
  },
  DOCUMENT_BY: {
    TITLE: 'Hochgeladen von',
    CONTENT: 'Die Person, die dieses Dokument hochgeladen hat.',
  },
  DOCUMENT_FORMAT: {
    TITLE: 'Dokumentformat',
    CONTENT: 'Der Typ dieses Dokuments, zum Beispiel PDF.',
  },
  DOCUMENT_DEADLINE: {
    TITLE: 'Frist zur Unterschrift',
    CONTENT:
      'Bis zu diesem Datum muss das Dokument unterschrieben sein. Danach ist es nicht mehr möglich.<br/><br/>Ohne Datum gibt es keine Frist.',
  },
  DOCUMENT_ARCHIVE: {
    TITLE: 'Archivierungsdatum',
    CONTENT: 'Der Tag, an dem dieses Dokument archiviert wurde.<br/><br/>Ohne Datum ist es nicht archiviert.',
  },
  DOCUMENT_GUID: {
    TITLE: 'Vorgangsnummer',
    CONTENT:
      'Jedes sichere Dokument hat eine eindeutige Kennung (Vorgangsnummer oder GUID). Klicken Sie darauf, um die Angaben für den Support zu kopieren.',
  },
};
