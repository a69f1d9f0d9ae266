import type { files as english } from '../en/files';
import type { Translated } from '../Locale';

export const files: Translated<typeof english> = {
  File: {
    DECRYPTING: 'Sichere Dateien werden entschlüsselt …',
    NEW_SECURE_MESSAGE: 'Neu',
    REFRESH: 'Aktualisieren',
    DELETE: 'Löschen',
    NAME: 'Name',
    DATE: 'Datum',
    STATUS: 'Status',
    ACTIONS: 'Aktionen',
    ACTIVE: 'Aktiv',
    PRINTING: 'Druck wird vorbereitet …',
    FILE: 'Datei',
    FILE_NAME: 'Dateiname',
    START_UPLOAD: '0 % – HOCHLADEN BEGINNT',
    UPLOAD_IN_PROGRESS: ' – WIRD HOCHGELADEN',
    RETRIEVE_IN_PROGRESS: 'DATEI WIRD ABGERUFEN',
    REMOVE_IN_PROGRESS: 'DATEI WIRD GELÖSCHT',
    FAIL_UPLOAD: 'HOCHLADEN FEHLGESCHLAGEN',
    FINISH_UPLOAD: 'HOCHLADEN ABGESCHLOSSEN',
  },
  FileList: {
    SECURE_ACCOUNT_PASSWORD: 'PASSWORT',
    UNIQUE_PASSWORD: 'FYEO-PIN',
    MESSAGE_FYEO_CONTENT: 'Diese Datei ist mit For Your Eyes Only (FYEO) geschützt',
    MESSAGE_FYEO_CONTENT_BODY: 'Bitte geben Sie unten Ihre FYEO-PIN ein, um diese Datei zu entsperren.',
    MESSAGE_CONFIDENTIAL_CONTENT: 'Diese Datei ist als „Vertraulich“ gekennzeichnet',
    MESSAGE_CONFIDENTIAL_CONTENT_BODY: 'Bitte geben Sie unten Ihr Passwort ein, um diese Datei zu entsperren.',
    DEACTIVATED_TITLE: 'Große Dateien sind deaktiviert',
    PLEASE_ENTER_YOUR: 'Bitte eingeben: ',
    BELOW_TO_UNLOCK_MESSAGE: ' – damit entsperren Sie diese Datei.',
    UNLOCK: 'Entsperren',
    INCORRECT_PASSWORD: 'Das eingegebene Passwort ist falsch.',
    TRACKING: 'Nachverfolgung',
    RECALLED_FILE: 'Der Absender hat diese sichere Datei zurückgerufen.',
  },
  Attachment: {
    STILL_UPLOADING_TITLE: 'Sichere Datei wird hochgeladen',
    STILL_UPLOADING_OWNER: 'Ihr Anhang wird noch hochgeladen und verarbeitet. Bitte versuchen Sie es später erneut.',
    TIMEOUT_UPLOADING_TITLE: 'Sichere Datei nicht hochgeladen',
    TIMEOUT_UPLOADING_OWNER: 'Die Datei konnte nicht hochgeladen werden. Bitte senden Sie sie noch einmal.',
    TIMEOUT_UPLOADING: 'Die Datei konnte nicht hochgeladen werden. Bitten Sie den Absender, sie noch einmal zu senden.',
    STILL_UPLOADING_MESSAGE:
      'Die Datei wird noch hochgeladen und verarbeitet. Bitte versuchen Sie es später erneut. Bei großen Dateien kann es einige Minuten dauern.',
    STILL_UPLOADING:
      'Der Absender lädt die sichere Datei noch hoch. Bitte warten Sie, bis sie vollständig ist, und versuchen Sie es dann erneut. Bei großen Dateien kann es einige Minuten dauern.',
    HAS_SIGNED: 'Von Ihnen unterschrieben am ',
    TITLE: 'Dokument unterschrieben',
    LOADING: 'Sichere Datei wird entschlüsselt …',
    REQUIRE_SIGNATURE: 'Bitte prüfen Sie die angehängten Dokumente und unterschreiben Sie sie elektronisch.',
    PRE_PREVIEW_DISABLE: {
      TITLE: 'Vorschau deaktiviert',
      CONTENT:
        'Die Vorschau von Anhängen ist beim Schreiben deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
    },
    PREVIEW_DISABLE: {
      TITLE: 'Dateivorschau deaktiviert',
      CONTENT:
        'Die Vorschau sicherer Dateien ist für Ihre Benutzergruppe deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
    },
    PREVIEW_SECURE_EMAIL_DISABLE: {
      TITLE: 'Vorschau sicherer Nachrichten',
      CONTENT:
        'Die Vorschau sicherer Nachrichten ist für Ihre Benutzergruppe deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
    },
    DELETE: 'Löschen',
    DELETE_ERROR_TITLE: 'Anhang kann nicht gelöscht werden',
    DELETE_TITLE: 'Anhang löschen?',
    DELETE_TEXT: 'Möchten Sie diesen Anhang wirklich löschen?',
    UPLOAD_CHUNK_ERROR: {
      TITLE: 'Fehler beim Hochladen',
      CONTENT_PREFIX: 'Die Datei ',
      CONTENT_POSTFIX:
        ' konnte nicht hochgeladen werden. Bitte entfernen Sie die Datei oder laden Sie sie erneut hoch.',
      AFTER_SEND:
        'Die Datei %file% konnte nicht hochgeladen werden und fehlt in Ihrer Nachricht „%message%“. Bitte senden Sie die Datei noch einmal.',
    },
    DOWNLOAD_BEFORE_SIGN: {
      CONTENT:
        'Sie sollen dieses Dokument unterschreiben und haben das noch nicht getan. Möchten Sie die Datei trotzdem vorher herunterladen?',
      DOWNLOAD_TEXT: 'Ohne Unterschrift herunterladen',
      REVIEW_TEXT: 'Prüfen und unterschreiben',
    },
    DOWNLOAD_BEFORE_COMPLETE: {
      CONTENT:
        'Das Dokument ist noch nicht von allen unterschrieben. Möchten Sie die Datei trotzdem schon herunterladen?',
      DOWNLOAD_TEXT: 'Herunterladen',
      CANCEL_TEXT: 'Abbrechen',
    },
    UNABLE_TO_PREVIEW: 'Vorschau nicht möglich',
    UNABLE_TO_PRINT: 'Drucken nicht möglich',
    MOVE_TO_ESIGN: 'Zur Unterschrift<br>senden',
    MOVE_TO_SECURE: 'Sichere Datei',
    CONFIDENTIAL: {
      UNABLE_DOWNLOAD_ALL_TITLE: 'Herunterladen nicht möglich',
      UNABLE_DOWNLOAD_ALL_TEXT: 'Vertrauliche Anhänge lassen sich nur einzeln herunterladen.',
    },
    FYEO: {
      FEATURE_UNABLE_TITLE: 'For Your Eyes Only (FYEO)',
      FEATURE_UNABLE_TEXT:
        ' Diese Nachricht ist mit FYEO (For Your Eyes Only) geschützt. Sie kann weder gedruckt noch geteilt werden.',
      PRINT_MESSAGE_FEATURE_UNABLE_TEXT:
        'Nachrichten, die mit FYEO (For Your Eyes Only) geschützt sind, können nicht gedruckt werden.',
      PRINT_ATTACHMENT_FEATURE_UNABLE_TEXT:
        'Anhänge, die mit FYEO (For Your Eyes Only) geschützt sind, können nicht gedruckt werden.',
      DOWNLOAD_ATTACHMENT_FEATURE_UNABLE_TEXT:
        'Anhänge, die mit FYEO (For Your Eyes Only) geschützt sind, können nicht heruntergeladen werden.',
      SHARE_FEATURE_UNABLE_TITLE: 'For Your Eyes Only (FYEO)',
      SHARE_FEATURE_UNABLE_TEXT:
        'Diese Nachricht ist mit FYEO (For Your Eyes Only) geschützt. Sie kann nicht gedruckt, heruntergeladen oder geteilt werden.',
      FILE_SHARE_FEATURE_UNABLE_TEXT:
        'Diese Datei ist mit FYEO (For Your Eyes Only) geschützt. Sie kann nicht gedruckt, heruntergeladen oder geteilt werden.',
    },
    ERROR_LINK_FORWARD: {
      TITLE: 'For Your Eyes Only (FYEO)',
      TEXT: 'Diese Nachricht ist mit FYEO (For Your Eyes Only) geschützt. Sie kann weder gedruckt noch geteilt werden.',
    },
    UNABLE_TO_ATTACH: {
      TITLE: 'Datei zurückgerufen',
      TEXT: 'Diese Datei wurde zurückgerufen und kann nicht angehängt werden.',
    },
  },
  FILE_PICKER: {
    SECURE_FILE_TITLE: 'Sichere Dateien',
    ESIGNATURE_TITLE: 'Dokumente zur Unterschrift',
    GOOGLEDRIVE: 'Drive',
    SHAREPOINT: 'SharePoint',
    UPLOAD_TITLE: 'Computer',
    SELECT_GOOGLE_DRIVE_TITLE: 'Dateien aus Google Drive auswählen',
    SELECT_SHAREPOINT_TITLE: 'Dateien aus SharePoint auswählen',
    SELECT_ONEDRIVE_TITLE: 'Dateien aus OneDrive auswählen',
    SELECT_SECURE_FILE_TITLE: 'Sichere Dateien zum Teilen auswählen',
    SELECT_ESIGNATURE_TITLE: 'Dokumente zur Unterschrift auswählen',
    ATTACH_TO_SECURE_MESSAGE: 'An sichere Nachricht anhängen',
    NO_VALID_FILE: 'Keine passenden Dateien vorhanden',
    LOADING: 'Wird geladen',
  },
  WebCam: {
    QRCODE_TITLE: 'Scannen Sie Ihren QR-Code:',
    BROWSER_TITLE: 'Browser nicht geeignet',
    BROWSER_DESC: 'Dieser Browser unterstützt keine Webcams. Bitte versuchen Sie es mit einem anderen Browser.',
  },
  AttachmentKeywords: ['Anhang', 'Anhänge', 'angehängt', 'anhängen', 'sichere Datei', 'sichere Dateien'],
};
