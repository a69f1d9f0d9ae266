/*
 * Supplies the German wording for account settings, e-mail aliases, app listings, portal
 * administration, sign-in and the notification tooltips as one nested constant. It has no logic: a
 * text is reached by its path of keys, and its type is derived from the English table, so the two
 * are tied together at compile time. Both imports are type-only and vanish from the emitted
 * JavaScript, so loading the German texts does not load the English ones through this module.
 * Several strings are fragments or templates rather than finished sentences, so spaces,
 * placeholders and markup inside them matter as much as the words.
 */
import type { settings as english } from '../en/settings';
import type { Translated } from '../Locale';

/**
 * Keys are identifiers and stay untranslated; only values are German. Keep the tokens
 * {emailAddress}, {email_address} and {0} exactly as spelled, along with the HTML tags and
 * entities. ALIAS_REMOVED_TEXT_1 ends with a space and ALIAS_REMOVED_TEXT_2 starts with one, so an
 * alias x between them reads "Möchten Sie x als E-Mail-Alias entfernen?". Notification keys recur:
 * Account.MessageRecalled is the label, while SettingsList.ALERTS_SETTINGS_INFO.MessageRecalled
 * holds PRO, GUEST and DISABLED variants. MessageReviewed, MessageDeleted and MessageArchived have
 * labels only. Guest texts say the notification is unavailable, except for MessageSent,
 * AttachmentEsignSent and AttachmentEsigned, so changing guest access means revising those texts
 * too.
 */
export const settings: Translated<typeof english> = {
  AliasManagemnt: {
    STATUSLEVEL: {
      MASTER: 'HAUPTADRESSE',
      CONFIRMED: 'Bestätigt',
      PASSIVE: 'Ausstehend',
      PENDING: 'Ausstehend',
    },
    PROMOTE: 'Als Hauptadresse festlegen',
    REMOVE: 'Entfernen',
    ERROR: {
      ACCESS_DENIED: 'Der E-Mail-Alias konnte nicht hinzugefügt werden. Bitte wenden Sie sich an Ihren Administrator.',
      EMAIL_EXISTS_AS_MASTER: 'Dieser E-Mail-Alias ist bereits eine Hauptadresse.',
      EMAIL_EXISTS: 'Diesen E-Mail-Alias gibt es bereits.',
    },
    ALIAS_REMOVED_TEXT_1: 'Möchten Sie ',
    ALIAS_REMOVED_TEXT_2: ' als E-Mail-Alias entfernen?',
  },
  Account: {
    NOTIFICATION_PRESET: 'Voreinstellung für Benachrichtigungen',
    SELECT_ALL: 'Alle auswählen',
    UNSELECT_ALL: 'Auswahl aufheben',
    MY_WAY: 'Eigene Auswahl',
    NOTIFICATIONS: 'Benachrichtigungen',
    EMAIL_ADDRESS: 'E-Mail-Adresse',
    EMAIL: 'E-Mail',
    EMAIL_REQUIRED: 'Bitte geben Sie eine E-Mail-Adresse ein.',
    EMAIL_INVALID: 'Die eingegebene E-Mail-Adresse ist ungültig. Bitte versuchen Sie es erneut.',
    FIRST_NAME: 'Vorname',
    FIRST_NAME_REQUIRED: 'Bitte geben Sie einen Vornamen ein.',
    LAST_NAME: 'Nachname',
    LAST_NAME_REQUIRED: 'Bitte geben Sie einen Nachnamen ein.',
    LANGUAGE: 'Sprache',
    ACCOUNT_SETTINGS: 'Kontoeinstellungen',
    ACCOUNT_PREFERENCES: 'Kontoeinstellungen',
    USER_GROUP: 'Benutzergruppe',
    ALIASES: 'Aliasse',
    USER_PROFILE: 'Benutzerprofil',
    OUT_OF_OFFICE: 'Automatische Antworten (Abwesenheitsnotiz)',
    TOOL_OPTIONS: 'Optionen',
    CHANGE_PASSWORD: 'Passwort ändern',
    ENTER_CURRENT_PASSWORD: 'Aktuelles Portalpasswort',
    CHOOSE_NEW_PASSWORD: 'Neues Portalpasswort',
    CONFIRM_NEW_PASSWORD: 'Neues Portalpasswort bestätigen',
    PASSWORD_POLICY_HEAD: 'Ihr Passwort muss enthalten: ',
    PASSWORD_POLICY_MAX: 'höchstens',
    PASSWORD_POLICY_MIN: 'mindestens',
    PASSWORD_POLICY_CHAR: 'Zeichen',
    PASSWORD_POLICY_CAPITAL: 'Großbuchstaben',
    PASSWORD_POLICY_NUMERIC: 'Ziffern',
    PASSWORD_POLICY_SYMBOLS: 'Sonderzeichen',
    ENABLE_OFFICE_REPLY: 'Abwesenheitsnotiz einschalten',
    OFFICE_REPLY_MESSAGE: 'Text der Abwesenheitsnotiz',
    ALLOW_AUTO_RETRIEVAL: 'Sichere Nachrichten automatisch abrufen',
    HIDE_DID_YOU_KNOW_TIPS: '„Wussten Sie schon?“-Tipps ausblenden',
    HIDE_ENABLE_WITH: 'Menü „Apps“ ausblenden',
    SAVE_SETTINGS: 'Einstellungen speichern',
    TERMS_REQUIRED: 'Bitte akzeptieren Sie die Datenschutzerklärung, um Ihre Registrierung abzuschließen.',
    OLD_PASSWORD_INCORRECT: 'Das Passwort ist falsch.',
    USER_ACCOUNT_UPDATED: 'Benutzerkonto aktualisiert',
    SECURE_OPTIONS_UPDATED: 'Optionen aktualisiert',
    PUSH_UPDATED: 'Benachrichtigungen aktualisiert',
    MOBILE: 'Mobil',
    DESKTOP: 'Desktop',
    INAPP_PUSH_UPDATED: 'Benachrichtigungen aktualisiert',
    ALERTS_SETTINGS_TITLE: 'Benachrichtigungen (E-Mail, mobil, Desktop)',
    PUSH_SETTINGS_TITLE: 'Benachrichtigungen in der App',
    SECURE_EMAIL_OPTIONS: 'Optionen für sichere Nachrichten',
    RECIPIENT_NOTIFICATION: 'Benachrichtigungen als Empfänger:',
    CHROME_GMAIL: 'Inline-Ansicht für Gmail einschalten',
    CHROME_OFFICE: 'Inline-Ansicht für Microsoft 365 und Outlook Web App einschalten',
    MessageSent: 'Neue sichere Nachricht erhalten',
    MessageRecalled: 'Sichere Nachricht zurückgerufen',
    AttachmentEsignSent: 'Neues Dokument zur Unterschrift erhalten',
    SENDER_NOTIFICATION: 'Benachrichtigungen als Absender:',
    MyMessageSent: 'Sichere Nachricht gesendet und zugestellt',
    MessageReviewed: 'Nachrichtendetails eingesehen',
    MessageReceived: 'Sichere Nachricht abgerufen (entschlüsselt)',
    MessageReplied: 'Sichere Nachricht beantwortet',
    MessageForwarded: 'Sichere Nachricht weitergeleitet',
    MessagePrinted: 'Sichere Nachricht gedruckt',
    MessageDeleted: 'Sichere Nachricht endgültig gelöscht',
    MessageArchived: 'Sichere Nachricht archiviert',
    AttachmentPreviewed: 'Sichere Datei angesehen (auch Dokumente zur Unterschrift)',
    AttachmentPrinted: 'Sichere Datei gedruckt (auch Dokumente zur Unterschrift)',
    AttachmentDownloaded: 'Sichere Datei heruntergeladen (auch Dokumente zur Unterschrift)',
    AttachmentEsigned: 'Dokument zur Unterschrift unterschrieben, abgeschlossen oder abgelehnt',
    VIEW_MORE: 'Mehr anzeigen',
    VIEW_LESS: 'Weniger anzeigen',
    SETTINGS_UPDATED: 'Die Einstellungen wurden aktualisiert.',
    FIELD_NOT_ALLOWED:
      'In Ihrer Benutzergruppe können Sie diese Aktion nicht ausführen. Wenn Sie diese Funktion nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    FIELD_MANDATORY: 'Diese Funktion ist für die App notwendig und kann zurzeit nicht ausgeschaltet werden.',
    NOTIFICATION_SERVICES_DISABLED: {
      TITLE: 'Benachrichtigungen deaktiviert',
      MESSAGE:
        'Benachrichtigungen sind für Ihre Benutzergruppe deaktiviert. Wenn Sie sie nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    SIGNATURE_MESSAGE: 'Optionen der E-Mail-Signatur',
    SIGNATURE_MESSAGE_OPTIONS: 'In Antworten und Weiterleitungen einfügen',
    ALIAS_MANAGEMENT: 'E-Mail-Aliasse verwalten',
    ALIAS_MANAGEMENT_EXPLAIN:
      '<p>Ein E-Mail-Alias ist eine weitere E-Mail-Adresse von Ihnen. Sichere Nachrichten an diese Adresse kommen in diesem Konto an.<br/><br/>Um von einem Alias aus zu schreiben, legen Sie ihn als Hauptadresse fest.</p>',
    ADD_EMAIL_ALIAS: 'E-Mail-Alias hinzufügen',
    CONFIRM_ADD_EMAIL_ALIAS: {
      TITLE: 'E-Mail-Alias hinzufügen?',
      DESC: 'Wenn Sie einen E-Mail-Alias hinzufügen, senden wir eine Bestätigung an {emailAddress}. Bitte klicken Sie auf den Link in dieser E-Mail, um zu bestätigen, dass die Adresse Ihnen gehört.<br/><br/>Sie können nur Adressen hinzufügen, die Ihnen gehören.',
      CONFIRM: 'E-Mail-Alias hinzufügen >>',
      CANCEL: 'Abbrechen',
    },
    PASSWORD_UNCONFIRMED: {
      TITLE: 'Ihr Passwort wurde möglicherweise geändert',
      MESSAGE:
        'Wir konnten nicht feststellen, ob Ihr Passwort geändert wurde. Wenn Ihr altes Passwort abgelehnt wird, melden Sie sich bitte ab und mit dem neuen wieder an.',
    },
    PROMOTE_EMAIL_ALIAS: {
      TITLE: 'Als Hauptadresse festlegen?',
      DESC: 'Wenn Sie <b>{emailAddress}</b> als <b>Hauptadresse</b> festlegen, werden Ihre sicheren Nachrichten künftig von dieser E-Mail-Adresse gesendet. Wenn Sie das Microsoft Office Add-in nutzen, machen Sie diese Adresse bitte in Outlook zum Standardkonto. Bitte bestätigen Sie Ihr aktuelles Passwort und wählen Sie dann ein neues.',
      DESC_FOR_MOBILE:
        'Wenn Sie <b>{emailAddress}</b> als <b>Hauptadresse</b> festlegen, werden Ihre sicheren Nachrichten künftig von dieser E-Mail-Adresse gesendet. Bitte bestätigen Sie Ihr aktuelles Passwort und wählen Sie dann ein neues.',
      OLD_PASSWORD: 'Altes Passwort',
      NEW_PASSWORD: 'Neues Passwort',
      NEW_PASSWORD_CONFIRM: 'Neues Passwort bestätigen',
      CONFIRM: 'Als Hauptadresse festlegen',
      CANCEL: 'Abbrechen',
      CURRENT_PASSWORD_REQUIRED: 'Bitte geben Sie Ihr aktuelles Passwort ein.',
      NEW_PASSWORD_REQUIRED: 'Bitte geben Sie ein Passwort ein.',
      NEW_CONFIRM_PASSWORD_REQUIRED: 'Bitte bestätigen Sie das Passwort.',
      NEW_PASSWORD_REQUIRE_MATCH: 'Die Passwörter stimmen nicht überein. Bitte versuchen Sie es erneut.',
      INCORRECT_OLD_PASSWORD_TITLE: 'Falsches Passwort',
      INCORRECT_OLD_PASSWORD_MESSAGE: 'Das eingegebene Passwort ist falsch. Bitte versuchen Sie es erneut.',
    },
    HELP_PAGE: 'Hilfeseite',
    HELP: 'Hilfe',
    MULTI_LANGUAGE: {
      TITLE: 'Sprachauswahl deaktiviert',
      DISABLE_CONTENT:
        'Die Sprachauswahl ist für Ihre Benutzergruppe deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
    },
    CANNOT_SAVE_SETTINGS: {
      TITLE: 'Einstellungen nicht gespeichert',
      MESSAGE:
        'Das eingegebene Passwort ist falsch. Bitte versuchen Sie es erneut. Wenn das Problem weiter besteht, wenden Sie sich bitte an Ihren Administrator.',
    },
    ALIAS_PROMOTION_SSO: {
      TITLE: 'Geändert',
      MESSAGE: 'Ihr E-Mail-Alias ist jetzt Ihre Hauptadresse. Bitte melden Sie sich erneut an, um fortzufahren.',
      CONFIRM_TEXT: 'Abmelden',
    },
    ABOUT: {
      TITLE: 'Info',
      PATTENTS: '',
      COPYRIGHT: '&copy; Quorvel. Alle Rechte vorbehalten.',
    },
    PASSWORD_MANAGEMENT_VIEW: {
      SIGN_IN_PASSWORD: {
        TITLE: 'Anmeldung und Passwörter',
        MESSAGE: 'Sie sind mit dem unten hervorgehobenen SSO (Single Sign-On) angemeldet.',
      },
      FORGOT_PASSWORD: {
        TITLE: 'Passwort vergessen?',
        MESSAGE: 'Wir können Ihnen einen Link zum Zurücksetzen senden.',
        BUTTON_TEXT: 'Link senden',
        POPUP: {
          TITLE: 'Bitte prüfen Sie Ihre E-Mails',
          MESSAGE:
            'Wir haben einen Link an {0} gesendet. Wenn er nach 5 Minuten nicht da ist, sehen Sie bitte im Spam-Ordner nach.',
          BUTTON_TEXT: 'Schließen',
        },
      },
      CHANGE_PASSWORD: {
        TITLE: 'Passwort ändern?',
        MESSAGE: 'Klicken Sie unten, um Ihr Passwort zu ändern.',
        MESSAGE_EDITING: 'Füllen Sie die Felder unten aus, um Ihr Passwort zu ändern.',
        BUTTON_TEXT: 'Passwort ändern',
      },
      INVALID_PASSQWORD: {
        TITLE: 'Einstellungen nicht gespeichert',
        MESSAGE:
          'Das eingegebene Passwort ist falsch. Bitte versuchen Sie es erneut. Wenn das Problem weiter besteht, wenden Sie sich bitte an Ihren Administrator.',
      },
    },
  },
  Apps: {
    Intro: 'Nutzen Sie Ihre sicheren Nachrichten, wo immer Sie arbeiten.',
    Header: {
      title: 'Apps und Erweiterungen',
      description: 'Ergänzen Sie die Programme, mit denen Sie täglich arbeiten, um unsere Apps und Erweiterungen.',
    },
    Windows: {
      Outlook: {
        Title: 'Microsoft Office Add-in',
        Description: 'Senden Sie sichere Nachrichten und große Dateien, ohne Outlook zu verlassen.',
        ACTIVATION: {
          SUCCESS:
            'Eine Bestätigung wurde an {email_address} gesendet.<br/><br/>Bitte öffnen Sie diese E-Mail, um das Office-Add-in sicher zu aktivieren.<br/><br/>Wenn Sie die E-Mail nicht sehen, prüfen Sie bitte den Spam-Ordner.<br/><br/>Wenn sie nach 5 Minuten nicht da ist, wenden Sie sich bitte an Ihren Administrator.',
        },
      },
      Agent: {
        Title: 'Desktop-Agent für Windows 8 und älter',
        Description: 'Erfahren Sie von neuen sicheren Nachrichten, während Sie arbeiten.',
      },
      Chrome: {
        Title: 'Google-Chrome-Erweiterung',
        Description: 'Senden Sie sichere Nachrichten aus Ihrem Webmail in Google Chrome.',
      },
      Edge: {
        Title: 'Microsoft-Edge-Erweiterung',
        Description: 'Senden Sie sichere Nachrichten aus Ihrem Webmail in Microsoft Edge.',
      },
      Windows8: {
        Title: 'App für Windows 10',
        Description: 'Lesen und senden Sie sichere Nachrichten in einer App für Windows 10.',
      },
      QuickBooks: {
        Description: '',
      },
      Windows: 'Windows',
    },
    Mac: {
      App: {
        Title: 'Mac-App ab Yosemite',
        Description: 'Lesen und senden Sie sichere Nachrichten in einer App für Ihren Mac.',
      },
      Agent: {
        Title: 'Desktop-Agent für Mac bis Lion',
        Description: 'Erfahren Sie von neuen sicheren Nachrichten, während Sie arbeiten.',
      },
      Chrome: {
        Title: 'Google-Chrome-Erweiterung',
        Description: 'Senden Sie sichere Nachrichten aus Ihrem Webmail in Google Chrome.',
      },
      Mac: 'Mac',
    },
    Mobile: {
      iOS: {
        Title: 'iOS-App',
        Description: 'Lesen, senden und unterschreiben Sie auf dem iPhone oder iPad.',
      },
      Android: {
        Title: 'Android-App',
        Description: 'Lesen, senden und unterschreiben Sie auf Ihrem Android-Smartphone oder -Tablet.',
      },
      BlackBerry: {
        Title: 'BlackBerry-10-App',
        Description: 'Lesen, senden und unterschreiben Sie auf Ihrem BlackBerry.',
      },
      Mobile: 'Mobil',
    },
    Linux: {
      Chrome: {
        Title: 'Google-Chrome-Erweiterung',
      },
      Linux: 'Linux',
    },
    INSTALL: 'Jetzt installieren',
  },
  AppsList: {
    Windows: {
      Outlook: {
        TITLE: 'Microsoft Office Add-in',
        DES: 'Für Outlook 2010 bis 2019',
      },
      Office365: {
        TITLE: 'Microsoft-365-App',
        DES: 'Für OWA',
      },
      Dynamics: {
        TITLE: 'Microsoft-Dynamics-App',
      },
      Edge: {
        TITLE: 'Microsoft-Edge-Erweiterung',
        DES: 'Für OWA, Gmail, Zimbra und weitere',
      },
      WINDOWS: 'Windows',
    },
    Mac: {
      App: {
        TITLE: 'Mac-App',
        DES: 'Ab Yosemite',
      },
      MAC: 'Mac',
    },
    Mobile: {
      iOS: {
        TITLE: 'iOS-App',
        DES: 'Ab Version 9.0',
      },
      Android: {
        TITLE: 'Android-App',
        DES: 'Ab Version 4.0',
      },
      Windows: {
        TITLE: 'App für Windows 10',
        DES: 'Für Windows 10',
      },
      BlackBerry: {
        TITLE: 'BlackBerry-10-App',
        DES: 'Für Smartphones mit BlackBerry 10',
      },
      MOBILE: 'Mobil',
    },
    Linux: {
      LINUX: 'Linux',
    },
    Chrome: {
      TITLE: 'Google-Chrome-Erweiterung',
      DES: 'Für OWA, Gmail, Zimbra, Quickbooks',
    },
    Salesforce: {
      TITLE: 'Salesforce-App',
    },
    Quickbooks: {
      TITLE: 'Quickbooks Online für Chrome',
    },
    COMING: 'Beta – wenden Sie sich an Ihren Administrator, um zu beginnen.',
    INSTALL: 'Jetzt installieren',
  },
  PortalAdminList: {
    DISABLED: 'Demnächst',
    DASHBOARD: {
      TITLE: 'Dashboard',
      DES: 'Aktivitäten im Portal auf einen Blick',
    },
    ADD_USERS: {
      TITLE: 'Benutzer hinzufügen',
      DES: 'Neue Pro-Benutzer hinzufügen',
    },
    MANAGE_USERS: {
      TITLE: 'Benutzer verwalten',
      DES: 'Angaben und Einstellungen der Benutzer verwalten',
    },
    DLP: {
      TITLE: 'Schutz vor Datenverlust',
      DES: 'Nachrichten wie mit einem Gateway automatisch verschlüsseln',
    },
    AUTH_MANAGEMENT: {
      TITLE: 'Single-Sign-On-Einstellungen',
      DES: 'So melden sich Ihre Benutzer an',
      TOOLTIP: {
        POWEREDBY: 'powered by ',
        TEXT: 'Legen Sie fest, mit welchen SSO-Optionen (Single Sign-On) Ihre Benutzer auf sichere Inhalte zugreifen können.',
      },
    },
    DOMAINS: {
      TITLE: 'E-Mail-Domains',
      DES: 'Domains Ihres Unternehmens verwalten',
    },
    SETTINGS: {
      TITLE: 'Funktionen',
      DES: 'Funktionen des Portals aktivieren und deaktivieren',
    },
    ARCHIVING: {
      TITLE: 'Archivierung bei Drittanbietern',
      DES: 'Ihre Daten für das Archiv eines Drittanbieters entschlüsseln',
    },
    FILES: {
      TITLE: 'Quorvel',
      DES: 'Richtlinien für sichere Dateien festlegen',
    },
    ESIGNATURES: {
      TITLE: 'Elektronische Unterschriften',
      DES: 'Richtlinien für Unterschriften festlegen',
    },
    QRCODE: {
      TITLE: 'QR-Codes',
      DES: 'QR-Codes für sichere Inhalte verwalten',
    },
    BULK: {
      TITLE: 'API für Massenversand',
      DES: 'Sicheren Massenversand aktivieren',
    },
    DISCLAIMERS: {
      TITLE: 'Rechtliche Hinweise',
      DES: 'Nutzungsvereinbarungen einrichten',
    },
    ACCOUNT: {
      TITLE: 'Konto und Zahlung\t',
      DES: 'Zahlungsweise verwalten',
    },
    SYSTEM: {
      TITLE: 'System',
      DES: 'Erweiterte Systeminformationen anzeigen',
    },
    PORTAL_STATS: {
      TITLE: 'Statistik',
      DES: 'Nutzung des Portals im Einzelnen anzeigen',
    },
    PORTAL_REPORTS: {
      TITLE: 'Berichte',
      DES: 'Berichte zur Nutzung des Portals herunterladen',
    },
    APPS: {
      TITLE: 'Apps',
      DES: 'Apps für Benutzer und Unternehmen',
    },
    TRUST: {
      TITLE: 'Trust Center',
      DES: 'Richtlinien zu Datenschutz und Sicherheit anzeigen',
    },
    SUPPORT_EMAIL: {
      TITLE: 'Support-E-Mail',
      DES: 'E-Mail-Adresse für Supportanfragen festlegen',
    },
    REPORT_ERROR: {
      TITLE: 'Gemeldete Fehler',
      DES: 'Fehler und Kommentare Ihrer Benutzer anzeigen',
    },
    HSM: {
      TITLE: 'Hardware-Sicherheitsmodul',
      DES: 'Eigenen Schlüssel verwalten',
    },
    SPLUNK: {
      TITLE: 'Berichte mit Splunk',
      DES: 'Eigene Grafiken und Diagramme zu Ihren Portaldaten anzeigen',
    },
    BRANDING: {
      TITLE: 'Erscheinungsbild',
      DES: 'Logo und andere Elemente Ihrer Marke verwalten',
    },
  },
  ACX: {
    Login: {
      PROFILE_PLACEHOLDER: 'Angemeldet als: ',
      TITLE: 'ACX-Anmeldung am Portal',
      USERNAME: 'Benutzername',
      PASSWORD: 'Passwort',
      SUBMIT: 'Anmelden',
      BACK_TO_LOGIN:
        'Wiederverkäufer und Partner melden sich hier mit ihren ACX-Zugangsdaten an. Administratoren und Mitglieder eines Portals klicken hier, um zur Anmeldeseite des Portals zu gelangen',
      INVALID: 'Benutzername oder Passwort ist ungültig.',
    },
  },
  ViewSetting: {
    TITLE: 'Einstellungen für Benachrichtigungen',
  },
  SettingsList: {
    USER_PROFILE_INFO: {
      TITLE: 'Name und Sprache ändern',
      TOOLTIP: {
        TITLE: 'Benutzerprofil',
        TEXT: 'Ihr Vor- und Nachname erscheint überall in der Anwendung: in Ihren Nachrichten, in den Nachrichtendetails, in Protokollen und wenn Sie Dokumente unterschreiben. Alle Benutzer sehen diesen Namen. Die Sprache, die Sie hier wählen, gilt nur für Ihr Konto. Sie ändert nichts an dem, was andere sehen, und Sie können Nachrichten weiterhin in jeder Sprache schreiben.',
      },
    },
    CHANGE_PASSWORD_INFO: {
      TITLE: 'Passwort ändern',
      TOOLTIP: {
        TITLE: 'Passwort',
        TEXT: 'Wählen Sie ein Passwort, das Sie nur für Ihr sicheres Konto verwenden, nicht auch für Ihr normales E-Mail-Konto. Ihr Administrator kann Regeln für Passwörter vorgeben, etwa Buchstaben und Ziffern oder eine Passphrase.',
      },
    },
    ALERTS_SETTINGS_INFO: {
      TITLE: 'Benachrichtigungen per E-Mail, am Desktop und mobil verwalten',
      TOOLTIP: {
        TITLE: 'Benachrichtigungen',
        TEXT: 'Legen Sie fest, über welche Aktivitäten Sie benachrichtigt werden. Je nach Benutzergruppe und Einstellungen des Portals können Sie manches nicht selbst ändern. Wenden Sie sich in diesem Fall bitte an Ihren Administrator.',
      },
      MessageSent: {
        PRO_TITLE: 'Benachrichtigung bei neuen Nachrichten',
        PRO_BODY: 'Benachrichtigt Sie bei jeder neuen sicheren Nachricht.',
        GUEST_TITLE: 'Benachrichtigung bei neuen Nachrichten',
        GUEST_BODY: 'Benachrichtigt Sie bei jeder neuen sicheren Nachricht.',
        DISABLED_TITLE: 'Benachrichtigung bei neuen Nachrichten deaktiviert',
        DISABLED_BODY: 'Diese Benachrichtigung ist deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
      },
      MessageRecalled: {
        PRO_TITLE: 'Benachrichtigung bei Rückruf',
        PRO_BODY: 'Benachrichtigt Sie, wenn eine sichere Nachricht zurückgerufen wird, die Sie erhalten haben.',
        GUEST_TITLE: 'Einschränkung Ihrer Benutzergruppe',
        GUEST_BODY:
          'Benachrichtigt Sie, wenn eine sichere Nachricht zurückgerufen wird, die Sie erhalten haben.<br/><br/>Diese Benachrichtigung ist für Ihre Benutzergruppe nicht verfügbar.',
        DISABLED_TITLE: 'Benachrichtigung bei Rückruf deaktiviert',
        DISABLED_BODY: 'Diese Benachrichtigung ist deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
      },
      AttachmentEsignSent: {
        PRO_TITLE: 'Benachrichtigung bei Dokumenten zur Unterschrift',
        PRO_BODY: 'Benachrichtigt Sie, wenn Sie ein neues Dokument unterschreiben sollen.',
        GUEST_TITLE: 'Benachrichtigung bei Dokumenten zur Unterschrift',
        GUEST_BODY: 'Benachrichtigt Sie, wenn Sie ein neues Dokument unterschreiben sollen.',
        DISABLED_TITLE: 'Benachrichtigung bei Dokumenten zur Unterschrift deaktiviert',
        DISABLED_BODY: 'Diese Benachrichtigung ist deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
      },
      MyMessageSent: {
        PRO_TITLE: 'Benachrichtigung bei Zustellung',
        PRO_BODY: 'Benachrichtigt Sie, wenn Sie eine sichere Nachricht gesendet haben.',
        GUEST_TITLE: 'Einschränkung Ihrer Benutzergruppe',
        GUEST_BODY:
          'Benachrichtigt Sie, wenn Sie eine sichere Nachricht gesendet haben.<br/><br/>Diese Benachrichtigung ist für Ihre Benutzergruppe nicht verfügbar.',
        DISABLED_TITLE: 'Benachrichtigung bei Zustellung deaktiviert',
        DISABLED_BODY: 'Diese Benachrichtigung ist deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
      },
      MessageReceived: {
        PRO_TITLE: 'Benachrichtigung bei Abruf',
        PRO_BODY: 'Benachrichtigt Sie, wenn ein Empfänger Ihre sichere Nachricht gelesen hat.',
        GUEST_TITLE: 'Einschränkung Ihrer Benutzergruppe',
        GUEST_BODY:
          'Benachrichtigt Sie, wenn ein Empfänger Ihre sichere Nachricht gelesen hat.<br/><br/>Diese Benachrichtigung ist für Ihre Benutzergruppe nicht verfügbar.',
        DISABLED_TITLE: 'Benachrichtigung bei Abruf deaktiviert',
        DISABLED_BODY: 'Diese Benachrichtigung ist deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
      },
      MessageReplied: {
        PRO_TITLE: 'Benachrichtigung bei Antwort',
        PRO_BODY: 'Benachrichtigt Sie, wenn ein Empfänger auf Ihre sichere Nachricht geantwortet hat.',
        GUEST_TITLE: 'Einschränkung Ihrer Benutzergruppe',
        GUEST_BODY:
          'Benachrichtigt Sie, wenn ein Empfänger auf Ihre sichere Nachricht geantwortet hat.<br/><br/>Diese Benachrichtigung ist für Ihre Benutzergruppe nicht verfügbar.',
        DISABLED_TITLE: 'Benachrichtigung bei Antwort deaktiviert',
        DISABLED_BODY: 'Diese Benachrichtigung ist deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
      },
      MessageForwarded: {
        PRO_TITLE: 'Benachrichtigung bei Weiterleitung',
        PRO_BODY: 'Benachrichtigt Sie, wenn ein Empfänger Ihre sichere Nachricht weitergeleitet hat.',
        GUEST_TITLE: 'Einschränkung Ihrer Benutzergruppe',
        GUEST_BODY:
          'Benachrichtigt Sie, wenn ein Empfänger Ihre sichere Nachricht weitergeleitet hat.<br/><br/>Diese Benachrichtigung ist für Ihre Benutzergruppe nicht verfügbar.',
        DISABLED_TITLE: 'Benachrichtigung bei Weiterleitung deaktiviert',
        DISABLED_BODY: 'Diese Benachrichtigung ist deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
      },
      MessagePrinted: {
        PRO_TITLE: 'Benachrichtigung beim Drucken einer Nachricht',
        PRO_BODY: 'Benachrichtigt Sie, wenn ein Empfänger Ihre sichere Nachricht gedruckt hat.',
        GUEST_TITLE: 'Einschränkung Ihrer Benutzergruppe',
        GUEST_BODY:
          'Benachrichtigt Sie, wenn ein Empfänger Ihre sichere Nachricht gedruckt hat.<br/><br/>Diese Benachrichtigung ist für Ihre Benutzergruppe nicht verfügbar.',
        DISABLED_TITLE: 'Benachrichtigung beim Drucken einer Nachricht deaktiviert',
        DISABLED_BODY: 'Diese Benachrichtigung ist deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
      },
      AttachmentPreviewed: {
        PRO_TITLE: 'Benachrichtigung beim Ansehen einer Datei',
        PRO_BODY: 'Benachrichtigt Sie, wenn ein Empfänger eine sichere Datei oder ein Dokument von Ihnen ansieht.',
        GUEST_TITLE: 'Einschränkung Ihrer Benutzergruppe',
        GUEST_BODY:
          'Benachrichtigt Sie, wenn ein Empfänger eine sichere Datei oder ein Dokument von Ihnen ansieht.<br/><br/>Diese Benachrichtigung ist für Ihre Benutzergruppe nicht verfügbar.',
        DISABLED_TITLE: 'Benachrichtigung beim Ansehen einer Datei deaktiviert',
        DISABLED_BODY: 'Diese Benachrichtigung ist deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
      },
      AttachmentPrinted: {
        PRO_TITLE: 'Benachrichtigung beim Drucken einer Datei',
        PRO_BODY:
          'Benachrichtigt Sie, wenn ein Empfänger eine sichere Datei oder ein Dokument von Ihnen aus der Vorschau druckt.',
        GUEST_TITLE: 'Einschränkung Ihrer Benutzergruppe',
        GUEST_BODY:
          'Benachrichtigt Sie, wenn ein Empfänger eine sichere Datei oder ein Dokument von Ihnen aus der Vorschau druckt.<br/><br/>Diese Benachrichtigung ist für Ihre Benutzergruppe nicht verfügbar.',
        DISABLED_TITLE: 'Benachrichtigung beim Drucken einer Datei deaktiviert',
        DISABLED_BODY: 'Diese Benachrichtigung ist deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
      },
      AttachmentDownloaded: {
        PRO_TITLE: 'Benachrichtigung beim Herunterladen einer Datei',
        PRO_BODY: 'Benachrichtigt Sie, wenn ein Empfänger eine sichere Datei oder ein Dokument von Ihnen herunterlädt.',
        GUEST_TITLE: 'Einschränkung Ihrer Benutzergruppe',
        GUEST_BODY:
          'Benachrichtigt Sie, wenn ein Empfänger eine sichere Datei oder ein Dokument von Ihnen herunterlädt.<br/><br/>Diese Benachrichtigung ist für Ihre Benutzergruppe nicht verfügbar.',
        DISABLED_TITLE: 'Benachrichtigung beim Herunterladen einer Datei deaktiviert',
        DISABLED_BODY: 'Diese Benachrichtigung ist deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
      },
      AttachmentEsigned: {
        PRO_TITLE: 'Benachrichtigung bei Unterschrift',
        PRO_BODY: 'Benachrichtigt Sie, wenn ein Dokument unterschrieben wurde oder alle Unterschriften vorliegen.',
        GUEST_TITLE: 'Benachrichtigung bei Unterschrift',
        GUEST_BODY:
          'Benachrichtigt Sie als Absender oder Empfänger, wenn ein Dokument unterschrieben wurde oder alle Unterschriften vorliegen.',
        DISABLED_TITLE: 'Benachrichtigung bei Unterschrift deaktiviert',
        DISABLED_BODY: 'Diese Benachrichtigung ist deaktiviert. Bitte wenden Sie sich an Ihren Administrator.',
      },
    },
    ALIAS_MANAGEMENT_INFO: {
      TITLE: 'E-Mail-Aliasse einrichten und verwalten',
      TOOLTIP: {
        TITLE: 'E-Mail-Aliasse',
        TEXT: 'Sichere Nachrichten an einen Ihrer E-Mail-Aliasse kommen in diesem Posteingang an. Die meisten Benutzer brauchen diese Einstellung nicht; bitte gehen Sie vorsichtig damit um. Wenn Sie unsicher sind, wenden Sie sich an Ihren Administrator.',
      },
    },
    OUT_OF_OFFICE_INFO: {
      TITLE: 'Abwesenheitsnotiz verwalten',
      TOOLTIP: {
        TITLE: 'Automatische Antworten',
        TEXT: 'Legen Sie fest, welche Nachricht andere erhalten, wenn Sie abwesend sind.',
      },
    },
    SIGNATURE_MESSAGE_INFO: {
      TITLE: 'E-Mail-Signatur verwalten',
      TOOLTIP: {
        TITLE: 'E-Mail-Signatur',
        TEXT: 'Ihre E-Mail-Signatur steht unter neuen sicheren Nachrichten, Antworten und Weiterleitungen. Für Dokumente können Sie außerdem eine elektronische Unterschrift anlegen. Ob sie verfügbar ist, hängt von Ihrer Benutzergruppe und den Einstellungen des Portals ab. Ihr Administrator gibt Ihnen gern Auskunft.',
      },
    },
    HELP_INFO: {
      TITLE: 'Weitere Hilfe öffnen',
      TOOLTIP: {
        TITLE: 'Onlinehilfe',
        TEXT: 'Möchten Sie mehr wissen? Hier finden Sie Artikel und Support von Quorvel.',
      },
    },
    USER_SIGNATURE: {
      TITLE: 'Elektronische Unterschrift verwalten',
      TOOLTIP: {
        TITLE: 'Elektronische Unterschrift',
        TEXT: 'Legen Sie fest, wie Ihre Unterschrift und Ihre Initialen auf Dokumenten aussehen. Laden Sie ein Bild hoch oder zeichnen Sie direkt auf dem Bildschirm.',
      },
      CANVAS: {
        DRAW: 'Zeichnen',
        CLEAR: 'Leeren',
        CANCEL: 'Abbrechen',
        SAVE: 'Speichern',
        UPLOAD: 'Hochladen …',
        DEFAULT: 'Standard',
      },
      MANAGE: {
        TITLE: 'Ihre Unterschrift und Initialen',
        SIGNATURE: 'Unterschrift',
        INITIALS: 'Initialen',
        REPLACE_ADVICE:
          'Die Unterschrift und die Initialen oben ersetzen Ihren getippten Namen in allen Dokumenten, die Sie unterschreiben.',
        REPLACE_ADVICE_MOBILE:
          'Die Unterschrift oben ersetzt Ihren getippten Namen in allen Dokumenten, die Sie unterschreiben.',
        DRAW_MY_OWN: 'Unterschrift und Initialen zeichnen',
        DRAW_MY_OWN_MOBILE: 'Unterschrift zeichnen',
        DRAW_MY_OWN_INITIALS_MOBILE: 'Initialen zeichnen',
        CLOSE: 'Schließen',
      },
      SAVE_CONFIRM: {
        TITLE: 'Unterschrift nicht gespeichert',
        MESSAGE:
          'Ihre Unterschrift wurde nicht gespeichert. Möchten Sie trotzdem fortfahren? Wir verwenden dann die zuletzt gespeicherte Unterschrift.',
        CONFIRM: 'Ja, alte Unterschrift verwenden',
        CANCEL: 'Abbrechen',
      },
      EMPTY: {
        TITLE: 'Unterschrift fehlt',
        MESSAGE: 'Bitte zeichnen Sie eine neue Unterschrift oder laden Sie eine hoch.',
      },
    },
    SECURE_FORMS: {
      TITLE: 'Kontaktformular anpassen',
      TOOLTIP: {
        TITLE: 'Kontaktformular',
        TEXT: 'Wählen Sie den Link, unter dem Besucher Ihnen schreiben können.',
      },
    },
    HELP_ME_CHOOSE: 'Welche App passt zu mir?',
    UPDATING: {
      CONFIRM_TEXT: 'Speichern',
      CANCEL_TEXT: 'Verwerfen',
      TITLE: 'Einstellungen speichern?',
      TEXT: 'Ihre Einstellungen wurden nicht gespeichert. Möchten Sie sie speichern?',
    },
  },
};
