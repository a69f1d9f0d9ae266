import type { dashboard as english } from '../en/dashboard';
import type { Translated } from '../Locale';

export const dashboard: Translated<typeof english> = {
  Page: {
    OUTLOOK_ADDIN_NAME: 'Microsoft Office Add-in',
    OUTLOOK_INSTALLATION: 'Microsoft Office<sup>&reg;</sup> Add-in',
    OUTLOOK_TAGLINE: 'Senden Sie sichere Nachrichten aus Outlook.',
    OUTLOOK_EXPLAIN:
      'Das Add-in fügt Outlook eine Schaltfläche für Trackleaf hinzu. Sie schreiben Ihre Nachricht wie gewohnt und wählen, wie sie gesendet wird.',
    OUTLOOK_STEP_1_TITLE: "Schritt 1 <i class='icon-close'></i> Outlook schließen",
    OUTLOOK_STEP_1_DETAIL: '<p>Bitte speichern Sie Ihre Arbeit und schließen Sie Outlook, bevor Sie beginnen.</p>',
    OUTLOOK_STEP_2_TITLE: "Schritt 2 <i class='icon-download'></i> Herunterladen",
    OUTLOOK_STEP_2_DETAIL:
      '<p>Klicken Sie auf die Schaltfläche unten, um das Add-in herunterzuladen. Öffnen Sie danach die Datei.</p>',
    OUTLOOK_STEP_3_TITLE: "Schritt 3 <i class='icon-install-apps'></i> Installieren",
    OUTLOOK_STEP_3_DETAIL:
      '<p>Folgen Sie den Schritten auf dem Bildschirm. Wenn Windows fragt, ob das Add-in Änderungen vornehmen darf, wählen Sie bitte <strong>Ja</strong>.</p>',
    OUTLOOK_STEP_4_TITLE: "<a name='activate'>Schritt 4 <i class='icon-accept-outline'></i> Aktivieren</a>",
    OUTLOOK_STEP_4_DETAIL:
      '<p>Öffnen Sie Outlook. Klicken Sie dann auf die Schaltfläche unten oder melden Sie sich mit Ihrer E-Mail-Adresse und Ihrem Passwort an.</p>',
    DOWNLOAD_TOOLBAR: '<span>Microsoft Office<sup>&reg;</sup> Add-in herunterladen</span>',
    ACTIVATE_WITH_EMAIL: "Mit Ihrer E-Mail-Adresse bei <span class='portal-name'></span> aktivieren",
    ACTIVATE_WITH: 'Aktivieren mit',
    OUTLOOK_MINIMUM_SYSTEM_REQUIREMENTS: 'Systemvoraussetzungen',
    OUTLOOK_REQUIRE_VERSION: '<ul><li>Windows 7 oder höher</li><li>Microsoft Outlook 2010 oder höher</li></ul>',
    OUTLOOK_MORE_INFO: "Weitere Informationen finden Sie hier: <a class='online-help-link'></a>.",
    DESKTOPAPP_INSTALLATION: 'Desktop-Agent (Windows 8 und älter)',
    DESKTOPAPP_EXPLAIN:
      'Der Desktop-Agent meldet neue sichere Nachrichten, während Sie arbeiten, auch ohne geöffneten Browser.',
    DESKTOPAPP_STEP_1_TITLE: 'Schritt 1: Herunterladen',
    DESKTOPAPP_STEP_1_DETAIL: '<p>Klicken Sie auf die Schaltfläche unten, um den Desktop-Agent herunterzuladen.</p>',
    DESKTOPAPP_STEP_2_TITLE: 'Schritt 2: Installieren',
    DESKTOPAPP_STEP_2_DETAIL:
      '<p>Öffnen Sie die heruntergeladene Datei und folgen Sie den Schritten auf dem Bildschirm.</p>',
    DESKTOPAPP_STEP_3_TITLE: 'Schritt 3: Anmelden',
    DESKTOPAPP_STEP_3_DETAIL: '<p>Melden Sie sich mit Ihrer E-Mail-Adresse und Ihrem Passwort an.</p>',
    DESKTOPAPP_STEP_4_TITLE: 'Schritt 4: Fertig!',
    DESKTOPAPP_STEP_4_DETAIL: '<p>Der Desktop-Agent meldet Ihnen nun jede neue sichere Nachricht.</p>',
    DOWNLOAD_DESKTOPAPP: 'Desktop-Agent herunterladen',
    DESKTOPAPP_MINIMUM_SYSTEM_REQUIREMENTS: 'Systemvoraussetzungen',
    DESKTOPAPP_REQUIRE_VERSION: '<ul><li>Windows 7 oder Windows 8</li></ul>',
  },
  SmartDashboard: {
    TIMELINE: 'Verlauf',
    MESSAGES: 'Sichere Nachrichten',
    FILES: 'Sichere Dateien',
    ESIGNATURES: 'Dokumente zur Unterschrift',
    CONTACTS: 'Kontakte',
    CAMPAIGNS: 'Kampagnen',
    SETTINGS: 'Einstellungen',
    APPS: 'Apps',
    ADMIN: 'Verwaltung',
    OUTLOOK: 'Microsoft 365 Mail',
    OUTLOOKCALENDAR: 'Microsoft 365 Kalender',
    OUTLOOKDRIVE: 'Microsoft 365 OneDrive',
    SHAREPOINT: 'SharePoint',
    CALENDAR: 'Kalender',
    GOOGLE: 'Google Gmail',
    GOOGLECALENDAR: 'Google Kalender',
    GOOGLEDRIVE: 'Google Drive',
    SECUREFORMS: 'Sichere Formulare',
  },
  ViewDashboard: {
    COMPATABLE_MODE: 'Haben Sie Probleme?',
    COMPATABLE_MODE_HELP:
      'Wenn etwas nicht wie erwartet funktioniert, klicken Sie auf <strong>GO</strong>, um zum früheren Webmail zurückzukehren.',
  },
  Google: {
    UNABLE_TO_CONNECT: {
      TITLE: 'Verbindung nicht möglich',
      MESSAGE: 'Bitte versuchen Sie es erneut, wenn Ihre Dateien hochgeladen sind.',
    },
    CONNECT: 'Mit G Suite verbinden',
    NO_ACCESS:
      'Sie haben keinen Zugriff auf diesen Teil Ihres G-Suite-Kontos erlaubt. Um das zu ändern, trennen Sie das Konto und verbinden Sie es erneut.',
    ACTION: {
      REPLY: 'Antworten',
      REPLY_ALL: 'Allen antworten',
      FORWARD: 'Weiterleiten',
      PRINT: 'Drucken',
      MOVE: 'Verschieben',
      DELETE: 'Löschen',
    },
    STATUS: {
      ONLINE: 'Mit G Suite verbunden',
      OFFLINE: 'Nicht mit G Suite verbunden',
    },
    DISCONNECT: {
      TITLE: 'Verbindung mit G Suite trennen?',
      MESSAGE: 'Möchten Sie die Verbindung mit G Suite wirklich trennen?',
    },
    CALENDAR: {
      TITLE: 'Google Kalender',
      PAST: 'Vergangene Termine',
      UPCOMING: 'Kommende Termine',
    },
    DOWNLOAD_FAILED: {
      TITLE: 'Datei kann nicht heruntergeladen werden',
      MESSAGE: 'Nur Dateien mit binärem Inhalt lassen sich herunterladen. Bitte exportieren Sie Google-Docs-Dateien.',
    },
    DRIVE: 'Google Drive',
    TRASH: {
      TITLE: 'Nachricht löschen?',
      MESSAGE: 'Möchten Sie diese Nachricht wirklich aus Gmail löschen?',
    },
  },
  Mailbox: {
    MEETING: {
      accept: 'Zugesagt',
      maybe: 'Vielleicht',
      decline: 'Abgelehnt',
      waiting: 'Noch keine Antwort',
      CANCELLED: 'Abgesagt',
      YOUR_ANSWER: 'Ihre Antwort',
      GONE: 'Diesen Termin gibt es nicht mehr',
      ORGANIZER: 'Organisiert von:',
    },
    FAILED: {
      MOVE: 'Verschieben nicht möglich',
      DELETE: 'Löschen nicht möglich',
      DOWNLOAD: 'Herunterladen nicht möglich',
      ANSWER: 'Ihre Antwort konnte nicht gesendet werden',
      SEND: 'E-Mail nicht gesendet',
      SAVE: 'Entwurf nicht gespeichert',
      OPEN: 'Öffnen der E-Mail nicht möglich',
      FILES: 'Die Anhänge konnten nicht geladen werden.',
      MEETING: 'Der Termin konnte nicht geladen werden.',
    },
    TRY_LATER: 'Ihr E-Mail-Anbieter hat die Anfrage nicht abgeschlossen. Bitte versuchen Sie es erneut.',
    TOO_LARGE:
      'Diese E-Mail ist für Ihren E-Mail-Anbieter zu groß. Große Dateien können Sie in einer sicheren Nachricht senden.',
  },
  Outlook: {
    UNABLE_TO_CONNECT: {
      TITLE: 'Verbindung nicht möglich',
      MESSAGE: 'Bitte versuchen Sie es erneut, wenn Ihre Dateien hochgeladen sind.',
    },
    CONNECT: 'Mit Microsoft 365 verbinden',
    ACTION: {
      REPLY: 'Antworten',
      REPLY_ALL: 'Allen antworten',
      FORWARD: 'Weiterleiten',
      PRINT: 'Drucken',
      MOVE: 'Verschieben',
      DELETE: 'Löschen',
    },
    TRASH: {
      TITLE: 'Nachricht löschen?',
      MESSAGE: 'Möchten Sie diese Nachricht wirklich aus Microsoft 365 löschen?',
    },
    STATUS: {
      ONLINE: 'Mit Microsoft 365 verbunden',
      OFFLINE: 'Nicht mit Microsoft 365 verbunden',
    },
    DISCONNECT: {
      TITLE: 'Verbindung mit Microsoft 365 trennen?',
      MESSAGE: 'Möchten Sie die Verbindung mit Microsoft 365 wirklich trennen?',
    },
    EMPTY: {
      TITLE: 'Unterschrift fehlt',
      MESSAGE: 'Bitte zeichnen Sie zuerst Ihre Unterschrift oder laden Sie ein Bild hoch.',
    },
    UPLOAD_ERROR: {
      TITLE: 'Datei nicht geeignet',
      MESSAGE: 'Die Datei muss kleiner als 700 × 200 Pixel (Breite × Höhe) und kleiner als 150 KB sein.',
    },
    LOCK_SUBJECT: {
      TITLE: 'Betreff nicht änderbar',
      TEXT: 'Wenn Sie auf eine normale E-Mail antworten oder sie weiterleiten, können Sie den Betreff nicht ändern.',
    },
    LOCK_CONTACT: {
      TITLE: 'Empfänger nicht änderbar',
      TEXT: 'Wenn Sie auf eine normale E-Mail antworten, können Sie keine Empfänger hinzufügen oder entfernen.',
    },
    MOVE_MESSAGE: {
      TITLE: 'In Ordner verschieben …',
    },
    CALENDAR: {
      TITLE: 'Microsoft 365 Kalender',
      PAST: 'Vergangene Termine',
      UPCOMING: 'Kommende Termine',
    },
    DISCARD_SECURE_MESSAGE: {
      TITLE: 'Sichere Nachricht verwerfen?',
      TEXT: 'Wenn Sie zu einer ungesicherten Nachricht wechseln, gehen Inhalt, Versandoptionen und Anhänge verloren. Möchten Sie fortfahren?',
      OK: 'Verwerfen',
      CANCEL: 'Abbrechen',
    },
    DRIVE: {
      ERROR: {
        UnknownError:
          'Es gibt kein Konto, mit dem eine Verbindung möglich ist. Bitte wenden Sie sich an Ihren Administrator.',
      },
    },
    SP: {
      ERROR: '',
      ERROR_LOGIN: '',
    },
    ONEDRIVE: 'OneDrive',
    SHAREPOINT: 'SharePoint',
    LOADING_ATTACHMENT: 'Anhänge werden geladen',
  },
  Resource: {
    CONNECT: 'Nicht verbunden',
    KEEP_CONNECT: 'Verbunden bleiben: ',
    OFFLINE_WITH: 'Nicht verbunden mit ',
    CONNECTED: 'Verbunden mit ',
    AND: ' und ',
    PLUS: ' + ',
    OTHERS: ' weitere',
    DISCONNECT: {
      TITLE: 'Verbindung mit %name% trennen?',
      MESSAGE: 'Möchten Sie die Verbindung mit %name% wirklich trennen?',
    },
    BUTTON: {
      NOT_ENABLED: 'Nicht aktiviert',
      ENABLED: 'Verbinden',
      CONNECTED: 'Trennen',
      CONNECTED_LOCK: 'Verbunden',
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
    MICROSOFT_BEFORE_CONNECT:
      'Möchten Sie sich mit Microsoft verbinden und den kombinierten Posteingang nutzen? Sie sehen Ihre sicheren Nachrichten und Ihre normalen E-Mails* dann in einer Liste.',
    MICROSOFT_CONNECTED:
      'Sie sind mit Microsoft verbunden und nutzen den kombinierten Posteingang. Sie sehen Ihre sicheren Nachrichten und Ihre normalen E-Mails* in einer Liste.',
    GOOGLE_BEFORE_CONNECT:
      'Möchten Sie sich mit Google verbinden und den kombinierten Posteingang nutzen? Sie sehen Ihre sicheren Nachrichten und Ihre normalen E-Mails* dann in einer Liste.',
    GOOGLE_CONNECTED:
      'Sie sind mit Google verbunden und nutzen den kombinierten Posteingang. Sie sehen Ihre sicheren Nachrichten und Ihre normalen E-Mails* in einer Liste.',
    EXTRA_NOTE:
      '*HINWEIS: </br> Normale E-Mails sind keine sicheren Nachrichten. Sie können Schadsoftware enthalten oder unter falschem Namen gesendet sein.',
    APP_ISSUE: {
      TITLE: 'Verbindung mit Apps',
      MESSAGE:
        'Die Verbindung konnte nicht hergestellt werden. Bitte versuchen Sie es erneut oder wenden Sie sich an Ihren Administrator.',
    },
  },
  ChromeExtension: {
    Compose: {
      FILES: 'Um mit dieser Nachricht Dateien zu senden, verwenden Sie bitte die Trackleaf-Erweiterung.',
    },
    Login: {
      tabPageLogin: {
        TITLE: 'Bitte melden Sie sich an',
        MESSAGE: 'Melden Sie sich zuerst auf der Seite Ihres Portals an und öffnen Sie dann die Erweiterung erneut.',
      },
    },
    VERSION: {
      TITLE: 'VPS-Version nicht unterstützt',
      CONTENT:
        'Ihr Portal läuft mit einer Version, die diese Erweiterung nicht unterstützt. Bitte wenden Sie sich an Ihren Administrator.',
    },
    Quickbooks: {
      AUDIT_TRACKING_NAME: 'Protokoll',
      UPLOADING: 'Wird hochgeladen …',
      AUDIT_NOT_YET: {
        TITLE: 'Noch kein Protokoll',
        CONTENT: 'Das Protokoll ist verfügbar, sobald das Dokument unterschrieben ist.',
      },
      TOOLTIPS: {
        REQUEST_APPROVAL: 'Unterschrift anfordern',
        VIEW_TL: 'Nachrichtendetails anzeigen',
      },
      ICONS: {
        RETRIEVE_NOT: 'Noch nicht abgerufen',
        SIGNED_NOT: 'Noch nicht unterschrieben',
        ESIGN_NOT: 'Nicht zur Unterschrift gesendet',
        VIEW: 'Anzeigen',
        REMIND: 'Erinnerung senden',
        RECALL: 'Zurückrufen',
        AUDIT: 'Protokoll',
      },
      RECALLED: {
        NOTICE_TITLE: 'Nachricht zurückgerufen',
        NOTICE_SEND: 'Die Empfänger können diese Nachricht nicht mehr öffnen.',
      },
      REMINDER: {
        TITLE: 'Erinnerung senden?',
        CONTENT: 'Wir erinnern alle, die noch nicht unterschrieben haben.',
        OK: 'Erinnerung senden',
        NOTICE_TITLE: 'Erinnerung gesendet',
        NOTICE_SEND: 'Alle, die noch nicht unterschrieben haben, wurden erinnert.',
      },
      POWERBY: {
        TEXT: 'Powered by',
      },
      DASHBOARD: {
        TIME: 'In den letzten 30 Tagen haben Sie gesendet:',
        MESSAGES: 'Sichere Nachrichten',
        QUOTES: 'Dokumente zur Unterschrift',
        UNREAD_MESSAGE: 'Ungelesene Nachrichten',
        APPROVED: 'Genehmigt',
        WAIT_FOR_APPROVAL: 'Wartet auf Unterschrift',
        VIEW_MESSAGE: 'Nachricht anzeigen',
        VIEW_QUOTE: 'Dokument anzeigen',
        LOADING: 'Wird geladen …',
        VIEW_AUDIT: 'Protokoll anzeigen',
        WELCOME: 'Willkommen',
        AUDIT_MESSAGE: 'Das Protokoll zeigt, wer das Dokument wann unterschrieben hat.',
      },
    },
  },
  EXIT_APP: {
    TITLE: 'Anwendung beenden',
    TEXT: 'Möchten Sie die Anwendung beenden?',
    OK: 'Ja',
    CANCEL: 'Abbrechen',
  },
  SMART_BANNER: {
    IOS: 'Im App Store',
    ANDROID: 'Bei Google Play',
    WINDOWS: 'Im Windows Store',
    PRICE: {
      FREE: 'Kostenlos',
    },
    BUTTON: 'ANSEHEN',
  },
  Calendar: {
    ACCEPT: 'Zusagen',
    MAYBE: 'Vielleicht',
    DECLINE: 'Ablehnen',
    JOIN_MEETING_TEXT: {
      ZOOM: 'Am Zoom-Meeting teilnehmen',
      WEBEX: 'Am WebEx-Meeting teilnehmen',
      GOTOMEETING: 'Am GoToMeeting teilnehmen',
      TEXT: 'Termin anzeigen',
    },
    TITLE: 'Termineinladung',
    EVENT_ATTACHMENT: 'Dateien zum Termin:',
    TIME: {
      MONTH: 'Monat',
    },
    ADDITIONAL_TITLE: 'Weitere Informationen',
    NOTES: 'Weitere Notizen:',
    ATTENDEES: 'Teilnehmer:',
    LOCATION: 'Ort:',
    SUBTITLE: {
      LOCATION: 'Ort',
      ATTENDEE: 'Teilnehmer',
      NOTES: 'Notizen',
    },
    TO: 'bis',
    MEETING_STARTS_IN: 'Besprechung beginnt in:',
    MEETING_STARTED: 'Besprechung hat begonnen',
  },
  Glowhall: {
    HERE_IS_WHAT_HAPPENED: 'Das Neueste aus',
    HERE_IS_TO_DO: 'Neuigkeiten und Aufgaben',
    GREETING: 'Guten Tag, ',
    WE_HAVE_SOME_PLUGINS: 'Wir haben Plug-ins und Apps für Sie',
    WHATS_NEW: 'Neuigkeiten',
    QUICKBOOKS_NEWS: 'Sie können jetzt mit Ihrem Quickbooks-Online-Konto sicher senden',
    EMPTY_GLOWHALL_HOLDER: 'Es gibt noch nichts anzuzeigen. So können Sie beginnen:',
    EMPTY_GLOWHALL_HOLDER_PRO: 'Es gibt noch nichts anzuzeigen.',
    EMPTY_GLOWHALL_HOLDER_PRO_NOTE: 'Senden Sie Ihre erste sichere Nachricht',
    EMPTY_GLOWHALL_HOLDER_PRO_NOTE_DES: 'Hier sehen Sie dann, wer sie gelesen hat.',
    EMPTY_GLOWHALL_HOLDER_GUEST:
      'Es gibt noch nichts anzuzeigen. Hier sehen Sie später, was mit Ihren Nachrichten geschieht.',
    ALL_APPS: 'Alle Apps anzeigen',
    REFRESH: 'Aktivitäten neu laden',
    SWITCH_VIEW: 'Karten oder Zeilen',
    SHOW_TYPES: 'Arten anzeigen: ',
    NO_DATA: 'Keine Daten gefunden.',
    RANGE: {
      TITLE: 'Zeitraum',
      DAY: 'Tag',
      WEEK: 'Woche',
      TWO_WEEKS: 'Zwei Wochen',
      MONTH: 'Monat',
    },
    COLUMNS: {
      DATE: 'Datum',
      USER: 'Benutzer',
      NAME: 'Betreff / Dateiname',
      INTERACTION: 'Letzte Aktivität',
      ACTION: 'Aktion',
      TO_FROM: 'An: / Von:',
    },
    CARD: {
      VIEW: 'Ansehen',
      SIGN: 'Unterschreiben',
      RENOTIFY: 'Erinnern',
      RENOTIFY_ROW: 'Erinnern',
      RECALL: 'Zurückrufen',
      CLEAR: 'Ausblenden',
      APPROVAL_REQUIRED: 'Unterschrift benötigt',
    },
    REMINDER: {
      TITLE: 'Erinnerung an die Unterschrift',
      DISABLED: 'Manuelle Erinnerungen sind in diesem Portal deaktiviert.',
      SENT: 'Die Erinnerung wurde gesendet an:',
    },
    EMPTY_HOLDER: {
      MESSAGE: 'Sichere Nachricht senden',
      FILE: 'Sichere Datei senden',
      DOCUMENT: 'Unterschrift anfordern',
      GUEST_BTN: 'Meine Nachrichten anzeigen',
    },
    ADMIN_LOGIN: {
      WELCOME: 'Willkommen',
      HOST: 'Sicherer Datenstandort',
      ENCRYPTION: 'Verschlüsselungsstufe',
      NETWORK: 'Netzwerkstatus',
      BRANDING_STATUS: 'Ihr Portal wird gerade an Ihr Unternehmen angepasst',
      BUSINESS_PORTAL: 'Ihr Unternehmensportal ist bereit.',
      SEND_FIRST_MESSAGE: 'Erste sichere Nachricht senden',
      SEND_MESSAGE: 'Sichere Nachricht senden',
      INVITE_USERS: 'Benutzer hinzufügen',
      USER_LOGIN: 'Benutzeranmeldung',
      FILE_SIZE: 'Maximale Dateigröße',
      DATA_LOSS_PROTECTION: 'Schutz vor Datenverlust',
    },
    NOT_ADMIN: {
      TITLE: 'Verwaltung nicht verfügbar',
      TEXT: 'Sie werden zur Startseite weitergeleitet.',
    },
    ADMIN_ADD_USERS: {
      LOADING: 'Wird geladen. Bitte warten...',
      INCORRECT_EMAIL: 'Ungültige E-Mail-Adresse eingegeben.',
      ADDED: 'Hinzugefügt',
      WELCOME: 'Ihre sichere Community entsteht',
      DESCRIPTION:
        'Es ist ganz einfach, Personen zu {portalName} hinzuzufügen: Geben Sie unten die E-Mail-Adressen der Pro-Benutzer ein. Pro- und Gastbenutzer können die <a>Trackleaf-Apps</a> kostenlos nutzen.',
      ADD_PRO: {
        DES: 'Pro-Benutzer können allen schreiben, große Dateien teilen und Unterschriften anfordern.',
        TITLE: 'Pro-Benutzer hinzufügen',
        BUTTON_TEXT: 'Benutzer hinzufügen',
      },
      ADD_ADMIN: {
        TITLE: 'Administrator hinzufügen',
        BUTTON_TEXT: 'Benutzer hinzufügen',
        ERROR_TITLE: 'Administrator kann nicht hinzugefügt werden',
        ERROR_BODY: ' ist bereits Administrator dieses Portals.',
      },
      INVITE_GUEST: {
        DES: 'Gastbenutzer können den Pro-Benutzern antworten, die ihnen schreiben. Sie brauchen Ihre Gastbenutzer jetzt nicht einzuladen: Die Einladung kommt automatisch mit der ersten sicheren Nachricht.',
        DES_START: 'Gastbenutzer können den Pro-Benutzern antworten, die ihnen schreiben.',
        DES_NOREASON:
          'Sie brauchen Ihre Gastbenutzer jetzt nicht einzuladen: Die Einladung kommt automatisch mit der ersten sicheren Nachricht.',
        TITLE: 'Gastbenutzer einladen',
        BUTTON_TEXT: 'Benutzer einladen',
      },
      EMAIL_ADDRESS: 'E-Mail-Adresse',
      PARTNER_MSG:
        'Bitte verwalten Sie Ihre Benutzer im Dashboard von <b>{partnerName}</b>, damit die Abrechnung stimmt.',
    },
    ADMIN_DASHBOARD: {
      SECURE_MESSAGES: 'sichere Nachrichten',
      FILE_ATTACHMENTS: 'geteilte sichere Dateien',
      SECURE_SIGNATURE: 'sichere Dokumente zur Unterschrift',
      STORAGE: 'gespeicherte sichere Dateien',
      ADMIN_DASHBOARD: 'Dashboard für Administratoren',
    },
  },
  WhatsNew: {
    View1: {
      TITLE: 'Eine neue Navigation',
      BODY: 'Alles, was Sie brauchen, ist jetzt in einer Leiste.',
      BUTTON_TEXT: 'Weiter',
      FOOTER_NOTE: '* Je nach Portal. Ihr Administrator weiß mehr.',
      STRINGS: [
        'Verbinden Sie Ihr Microsoft-365-Konto und sehen Sie sichere Nachrichten und normale E-Mails in einer Liste',
        'OneDrive*, Drive* und sichere Dateien sind hier',
        'Alle Ihre Dokumente zur Unterschrift sind hier',
        'Hier finden Sie Ihre Einstellungen',
        'Verbinden Sie Ihr Gmail-Konto und sehen Sie sichere Nachrichten und normale E-Mails in einer Liste',
        'Hier finden Sie Ihre sicheren Nachrichten',
        'Kontakte des Portals',
        'Hier gibt es weitere Apps',
      ],
    },
    View2: {
      TITLE: 'Die Nachrichtenkachel',
      BODY: 'Jede Kachel zeigt, was eine Nachricht enthält und was mit ihr geschehen ist.',
      BUTTON_TEXT: 'Weiter',
      STRINGS: [
        'Kontakt und Betreff der Nachricht',
        'Zeitpunkt der Nachricht und ob sie zu einer Unterhaltung gehört',
        'Klicken Sie hier für die Optionen der Kachel',
        'Sichere Nachricht',
        'Anzahl und Art der geteilten Dateien',
        "Anzahl der Empfänger und wie viele die Nachricht gelesen haben<br/><span class='small-print'>Klick öffnet die Trackleaf-Kurzansicht</span>",
      ],
    },
    View3: {
      TITLE: 'Die Dateikachel',
      BODY: 'Jede Kachel zeigt eine Datei und wer sie angesehen hat.',
      BUTTON_TEXT: 'Schließen',
      STRINGS: [
        'Kontakt, der die Datei geteilt hat',
        'Zeitpunkt des Teilens',
        'Dateityp',
        'Name und Größe der Datei',
        "Anzahl der Empfänger und wie viele die Datei angesehen haben<br/><span class='small-print'>Klick öffnet die Trackleaf-Kurzansicht</span>",
        'Navigation der Dateikachel',
      ],
    },
    NewButtonTips: {
      common: {
        buttonText1: 'Verstanden',
        buttonText2: 'Video ansehen',
      },
      Secure_Message: {
        headerText: 'Sicher senden',
        desc: 'Schreiben Sie eine Nachricht, die nur ihre Empfänger lesen können. Sie sehen, wer sie geöffnet hat, und können sie zurückrufen.',
      },
      Invite_New_User: {
        headerText_pro: 'Gemeinsam sind Sie</br>sicherer',
        headerText_guest: 'Einschränkung Ihrer Benutzergruppe',
        desc_pro:
          'Laden Sie die Menschen ein, mit denen Sie arbeiten. Sie können dann sichere Nachrichten mit Ihnen austauschen.',
        desc_guest:
          'In Ihrer Benutzergruppe können Sie keine neuen Benutzer einladen. Wenn Sie jemanden einladen möchten, wenden Sie sich bitte an Ihren Administrator.',
      },
      Share_Secure_Files: {
        headerText: 'Dateien bis {size} teilen',
        headerTextLimited: 'Dateien <u>bis {size} </u> teilen (begrenzt auf {limit})',
        desc: 'Senden Sie große Dateien mit einer sicheren Nachricht. Sie sehen, wer sie angesehen oder heruntergeladen hat.',
      },
      Document_For_Approval: {
        headerText_pro: 'Elektronische Unterschriften und Genehmigungen einholen',
        headerText_guest: 'Einschränkung Ihrer Benutzergruppe',
        desc_pro: 'Laden Sie ein Dokument hoch, wählen Sie die Unterzeichner und verfolgen Sie jede Unterschrift.',
        desc_guest:
          'In Ihrer Benutzergruppe können Sie keine Unterschriften anfordern. Wenn Sie Dokumente zur Unterschrift senden möchten, wenden Sie sich bitte an Ihren Administrator.',
      },
      Scan_Qr_Code: {
        headerText: 'QR-Code scannen',
        desc: 'Scannen Sie den Code auf einem gedruckten Dokument, um zu sehen, ob es echt ist.',
      },
      Audit_Document: {
        headerText: 'Dokument prüfen',
        desc: 'Prüfen Sie, ob ein unterschriebenes Dokument unverändert ist, und sehen Sie, wer es unterschrieben hat.',
        desc_disabled:
          'Die Dokumentprüfung ist in diesem Portal deaktiviert. Wenn Sie sie nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
      },
      Bulk_Campaign: {
        headerText: 'Sichere Kampagnen für viele Empfänger',
        desc_pro: 'Senden Sie eine sichere Nachricht an viele Empfänger zugleich. Jeder erhält seine eigene Nachricht.',
        desc_guest:
          'In Ihrer Benutzergruppe können Sie keine Kampagnen senden. Wenn Sie sichere Kampagnen nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
      },
      Install_Apps: {
        headerText: 'Nutzen Sie unsere Apps',
        desc: 'Nutzen Sie Ihre sicheren Nachrichten auf dem Smartphone, in Outlook und im Browser.',
      },
    },
    Slides: {
      Get_Branded_Portal: {
        headerText: '<Your-logo-here>',
        desc: 'Geben Sie Ihrem Portal den Namen, das Logo und die Farben Ihres Unternehmens.',
        buttonText: 'Portal einrichten',
      },
      Verified_Inbox: {
        headerText: 'Geprüfter Posteingang',
        desc: 'Jeder Absender hier ist Ihrem Portal bekannt. Sie können dem vertrauen, was Sie lesen.',
        buttonText: '',
      },
      Invite: {
        headerText: 'Laden Sie die Menschen ein, mit denen Sie arbeiten',
        desc: 'Mit Ihrer ersten sicheren Nachricht kommt die Einladung. Die Registrierung dauert nur eine Minute.',
        buttonText: 'So funktioniert es',
      },
      SSO_Registration: {
        headerText: 'SSO (Single Sign-On)',
        desc: 'Melden Sie sich mit Ihrem Microsoft- oder Google-Konto bei Trackleaf an.* Ein weiteres Passwort brauchen Sie nicht.',
        footerText: '*Die E-Mail-Adresse muss dieselbe sein, die zum Portal eingeladen wurde.',
        buttonText: '',
      },
      Glowhall: {
        headerText: 'Glowhall <div> Ihr Blick auf alles, was geschieht. </div>',
        desc: 'Sehen Sie auf einen Blick, wer Ihre Nachrichten gelesen hat, was auf Ihre Unterschrift wartet und was es Neues gibt.',
        buttonText: 'Glowhall öffnen',
      },
      Recall: {
        headerText: 'Nachricht zurückrufen',
        desc: 'An die falsche Person gesendet? Rufen Sie die Nachricht zurück, und niemand kann sie mehr öffnen.',
        buttonText: 'Gesendete Nachrichten anzeigen',
      },
      ESignatures: {
        headerText: 'Elektronische Unterschriften',
        desc: 'Senden Sie ein Dokument, lassen Sie es online unterschreiben und behalten Sie den Nachweis.',
        buttonText: 'Unterschrift anfordern',
      },
      Share_Large_Files: {
        headerText: 'Große Dateien teilen',
        desc: 'Senden Sie Dateien, die für normale E-Mails zu groß sind, und sehen Sie, wer sie heruntergeladen hat.',
        buttonText: 'Datei teilen',
      },
      Mobile_Ready: {
        headerText: 'Auch für Ihr Smartphone',
        desc: 'Lesen, schreiben und unterschreiben Sie, wo immer Sie sind.',
        buttonText: 'Apps anzeigen',
        andMore: 'und mehr',
      },
      Chrome_Extension: {
        headerText: 'Google-Chrome-Erweiterung',
        desc: 'Senden Sie mit Trackleaf sichere Nachrichten von jeder Seite aus.',
        buttonText: 'Erweiterung installieren',
        footerText: 'Sie benötigen den Browser Google Chrome.',
      },
      Outlook_AddIn: {
        headerText: 'Microsoft Office Add-in',
        desc: 'Senden Sie mit Trackleaf sichere Nachrichten, ohne Outlook zu verlassen.',
        buttonText: 'Add-in installieren',
        footerText: 'Sie benötigen Microsoft Outlook für Windows.',
        installNow: 'Jetzt installieren',
      },
      Outlook_Gmail: {
        headerText: 'Kombinierter Posteingang',
        desc: 'Sehen Sie Ihre sicheren Nachrichten und Ihre normalen E-Mails in einer Liste.',
        non_outlook_gmail: 'Melden Sie sich mit Outlook oder Gmail an, um Ihren kombinierten Posteingang zu öffnen',
        buttonText: 'Kombinierten Posteingang öffnen',
        footerText: 'Sie benötigen ein Microsoft-365- oder ein Gmail-Konto.',
      },
      Move_Office: {
        headerText: 'Umzug zu',
        desc: 'Möchten Sie mit Ihren E-Mails zu Office 365 umziehen? Nehmen Sie Trackleaf mit und behalten Sie Ihre verschlüsselten Daten. Sprechen Sie uns gern an.',
        buttonText: 'Kontakt aufnehmen',
      },
      Campaigns: {
        headerText: 'Sichere Kampagnen</br>mit Trackleaf',
        desc: 'Senden Sie allen Ihren Kunden zugleich eine sichere Nachricht und verfolgen Sie jede einzelne mit Trackleaf.',
        buttonText: 'Demo vereinbaren',
      },
    },
  },
  Contact: {
    MESSAGE: 'Nachricht',
    EMAIL: 'E-Mail-Adresse',
    SUBMIT: 'Sicher senden',
    SHARE: 'Datei teilen',
    INPUT_TITLE: 'Eingabe unvollständig',
    CANNOT_EMPTY: 'Bitte füllen Sie alle Felder aus.',
    CONTACT: 'Kontakt mit %name%',
    TEXT1: 'Trackleaf behandelt vertraulich, was Sie hier schreiben.',
    TEXT2: 'Mit Trackleaf sind Ihre Nachricht und Ihre Dateien verschlüsselt.',
    TEXT3: 'Bitte schreiben Sie Ihre Nachricht in das Feld unten.',
    Submission: {
      ValidEmail: {
        title: 'Gesendet',
        message: 'Ihre Nachricht wurde gesendet.',
      },
      InvalidContactTag: {
        title: 'Senden nicht möglich',
        message: 'Der Kontaktlink wurde nicht gefunden.',
      },
      InvalidEmail: {
        title: 'Senden nicht möglich',
        message: 'Bitte prüfen Sie Ihre E-Mail-Adresse und versuchen Sie es erneut.',
      },
    },
  },
  App: {
    NAME: 'Quorvel',
  },
  Rating: {
    TITLE: 'Möchten Sie Trackleaf bewerten?',
    MESSAGE: 'Es dauert nur einen Moment. Vielen Dank für Ihre Unterstützung!',
    TEXT1: 'Wir haben Trackleaf entwickelt, damit Ihre Kommunikation sicher ist.',
    TEXT2: 'Wie zufrieden sind Sie?',
    NO: 'Nein danke',
    LATER: 'Später erinnern',
    OK: 'App bewerten',
    CLOSE: 'Schließen',
  },
};
