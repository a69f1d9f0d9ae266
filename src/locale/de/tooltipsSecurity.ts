import type { tooltipsSecurity as english } from '../en/tooltipsSecurity';
import type { Translated } from '../Locale';

export const tooltipsSecurity: Translated<typeof english> = {
  TRACKLEAF:
    'Die Nachrichtendetails zeigen, was mit Ihrer Nachricht geschieht. Hier wählen Sie auch, wie sie geschützt ist.',
  MESSAGE_DETAIL:
    'Bitte senden Sie vertrauliche Informationen in einer sicheren Nachricht, nicht in einer normalen E-Mail.',
  SECURITY_OPTIONS: {
    TITLE: {
      REPLY_FREEZE: 'Antwortsperre;',
      REPLYALL_FREEZE: 'Sperre für „Allen antworten“;',
      FORWARD_FREEZE: 'Weiterleitungssperre;',
      MESSAGE_FREEZE: 'Vollsperre;',
      MESSAGE_EXPIRY: 'Ablaufdatum',
      SELF_DESTRUCT: 'Selbstzerstörung',
      RECALL_ENABLE: 'Nachrichtenrückruf',
      CONFIDENTIAL: 'Vertraulich',
      FYEO: 'For Your Eyes Only (FYEO)',
      TRACKING: 'Echtzeit-Nachverfolgung',
      SHARED_TRACKING: 'Geteilte Nachverfolgung',
      SHARE_TRACKING: 'Geteilte Nachverfolgung',
    },
  },
  BASIC_OPTIONS: {
    TRACKING: 'Die Echtzeit-Nachverfolgung ist für normale E-Mails nicht verfügbar.',
    SHARED_TRACKING: 'Die geteilte Nachverfolgung ist für normale E-Mails nicht verfügbar.',
  },
  BASIC_WARNING: {
    TOOLTIP: {
      TITLE: 'Tipps für normale E-Mails',
      CONTENT:
        '<p>Prüfen Sie die E-Mail-Adresse des Absenders, nicht nur den Namen.</p><p>Öffnen Sie keine Links oder Dateien, die Sie nicht erwartet haben.</p><p>Seien Sie vorsichtig, wenn eine E-Mail Sie auffordert, „jetzt zu handeln“, zu zahlen oder ein Passwort einzugeben.</p>',
    },
    WARNING:
      'Dies ist eine normale E-Mail. Sie könnte unter falschem Namen gesendet sein oder Schadsoftware enthalten.',
  },
  GUEST_COMPOSE_OPTIONS: {
    REPLY_FREEZE: {
      ON_TITLE: 'Antwortsperre eingeschaltet',
      ON_BODY: 'Die Empfänger können auf diese Nachricht nicht antworten.',
      OFF_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      OFF_BODY:
        'Diese Funktion ist für Ihre Benutzergruppe nicht verfügbar.<br/><br/>Die Antwortsperre verhindert, dass die Empfänger auf eine Nachricht antworten.<br/><br/>Wenn Sie die Antwortsperre nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    REPLYALL_FREEZE: {
      ON_TITLE: 'Sperre für „Allen antworten“ eingeschaltet',
      ON_BODY: 'Die Empfänger können nicht allen zugleich antworten.',
      OFF_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      OFF_BODY:
        'Diese Funktion ist für Ihre Benutzergruppe nicht verfügbar.<br/><br/>Die Sperre für „Allen antworten“ verhindert, dass die Empfänger allen zugleich antworten.<br/><br/>Wenn Sie diese Sperre nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    FORWARD_FREEZE: {
      ON_TITLE: 'Weiterleitungssperre eingeschaltet',
      ON_BODY: 'Die Empfänger können diese Nachricht nicht weiterleiten.',
      OFF_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      OFF_BODY:
        'Diese Funktion ist für Ihre Benutzergruppe nicht verfügbar.<br/><br/>Die Weiterleitungssperre verhindert, dass die Empfänger eine Nachricht weiterleiten.<br/><br/>Wenn Sie die Weiterleitungssperre nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    MESSAGE_FREEZE: {
      ON_TITLE: 'Vollsperre eingeschaltet',
      ON_BODY: 'Die Empfänger können diese Nachricht weder beantworten noch weiterleiten.',
      OFF_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      OFF_BODY:
        'Diese Funktion ist für Ihre Benutzergruppe nicht verfügbar.<br/><br/>Die Vollsperre verhindert, dass die Empfänger eine Nachricht beantworten oder weiterleiten.<br/><br/>Wenn Sie die Vollsperre nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    MESSAGE_EXPIRY: {
      ON_TITLE: 'Ablaufdatum eingeschaltet',
      ON_BODY: 'Nach dem angezeigten Datum können die Empfänger diese Nachricht nicht mehr öffnen.',
      OFF_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      OFF_BODY:
        'Diese Funktion ist für Ihre Benutzergruppe nicht verfügbar.<br/><br/>Nach dem Ablaufdatum können die Empfänger eine Nachricht nicht mehr öffnen.<br/><br/>Wenn Sie ein Ablaufdatum festlegen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    SELF_DESTRUCT: {
      ON_TITLE: 'Selbstzerstörung eingeschaltet',
      ON_BODY: 'Jeder Empfänger kann diese Nachricht nur einmal öffnen.',
      OFF_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      OFF_BODY:
        'Diese Funktion ist für Ihre Benutzergruppe nicht verfügbar.<br/><br/>Mit der Selbstzerstörung kann jeder Empfänger eine Nachricht nur einmal öffnen.<br/><br/>Wenn Sie die Selbstzerstörung nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    CONFIDENTIAL: {
      ON_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      ON_BODY:
        'Diese Funktion ist für Ihre Benutzergruppe nicht verfügbar.<br/><br/>Die Empfänger geben jedes Mal ihr Kontopasswort ein, wenn sie diese Nachricht öffnen.<br/><br/>Wenn Sie „Vertraulich“ nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
      OFF_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      OFF_BODY:
        'Diese Funktion ist für Ihre Benutzergruppe nicht verfügbar.<br/><br/>Mit „Vertraulich“ geben die Empfänger jedes Mal ihr Kontopasswort ein, wenn sie eine Nachricht öffnen.<br/><br/>Wenn Sie „Vertraulich“ nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    FYEO: {
      ON_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      ON_BODY:
        'Diese Funktion ist für Ihre Benutzergruppe nicht verfügbar.<br/><br/>Die Empfänger benötigen die PIN des Absenders, um diese Nachricht zu öffnen.<br/><br/>Wenn Sie FYEO nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
      OFF_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      OFF_BODY:
        'Diese Funktion ist für Ihre Benutzergruppe nicht verfügbar.<br/><br/>FYEO (For Your Eyes Only) schützt eine Nachricht mit einer PIN, die Sie den Empfängern geben.<br/><br/>Wenn Sie FYEO nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    TRACKING: {
      ON_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      ON_BODY:
        'In Ihrer Benutzergruppe können Sie diese Einstellung nicht ändern.<br/><br/>Sie sehen, wer diese Nachricht wann abgerufen, beantwortet, weitergeleitet, gedruckt oder gelöscht hat.<br/><br/>Wenn Sie die Echtzeit-Nachverfolgung ändern möchten, wenden Sie sich bitte an Ihren Administrator.',
      OFF_TITLE: 'Echtzeit-Nachverfolgung ausgeschaltet',
      OFF_BODY: 'Sie sehen nicht, was nach dem Senden mit dieser Nachricht geschieht.',
      DISABLED_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      DISABLED_BODY:
        'In Ihrer Benutzergruppe können Sie diese Einstellung nicht ändern.<br/><br/>Die Echtzeit-Nachverfolgung zeigt, wer eine Nachricht wann abgerufen, beantwortet, weitergeleitet, gedruckt oder gelöscht hat.<br/><br/>Wenn Sie die Echtzeit-Nachverfolgung nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    SHARED_TRACKING: {
      ON_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      ON_BODY:
        'In Ihrer Benutzergruppe können Sie diese Einstellung nicht ändern.<br/><br/>Auch die Empfänger sehen, was mit dieser Nachricht geschieht.<br/><br/>Wenn Sie die geteilte Nachverfolgung ändern möchten, wenden Sie sich bitte an Ihren Administrator.',
      OFF_TITLE: 'Geteilte Nachverfolgung ausgeschaltet',
      OFF_BODY: 'Nur der Absender sieht, was mit dieser Nachricht geschieht.',
      DISABLED_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      DISABLED_BODY:
        'In Ihrer Benutzergruppe können Sie diese Einstellung nicht ändern.<br/><br/>Mit der geteilten Nachverfolgung sehen auch die Empfänger, was mit einer Nachricht geschieht.<br/><br/>Wenn Sie die geteilte Nachverfolgung nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    CAMPAIGN_TRACKING: {
      ON_TITLE: 'Echtzeit-Nachverfolgung eingeschaltet',
      ON_BODY:
        'Sie sehen, wer die Nachrichten dieser Kampagne wann abgerufen, beantwortet, weitergeleitet, gedruckt oder gelöscht hat.',
      OFF_TITLE: 'Echtzeit-Nachverfolgung ausgeschaltet',
      OFF_BODY: 'Sie sehen nicht, was nach dem Senden mit den Nachrichten dieser Kampagne geschieht.',
    },
    CAMPAIGN_SHARED_TRACKING: {
      ON_TITLE: 'Geteilte Nachverfolgung eingeschaltet',
      ON_BODY: 'Auch die Empfänger sehen, was mit ihrer Nachricht geschieht.',
      OFF_TITLE: 'Geteilte Nachverfolgung ausgeschaltet',
      OFF_BODY: 'Nur Sie sehen, was mit den Nachrichten dieser Kampagne geschieht.',
    },
    ESIGNATURE_DEADLINE: {
      ON_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      ON_BODY:
        'In Ihrer Benutzergruppe können Sie diese Einstellung nicht ändern.<br/><br/>Die Frist legt fest, bis wann Ihre Dokumente unterschrieben sein müssen.<br/><br/>Wenn Sie die Frist ändern möchten, wenden Sie sich bitte an Ihren Administrator.',
      OFF_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      OFF_BODY:
        'Diese Funktion ist für Ihre Benutzergruppe nicht verfügbar.<br/><br/>Die Frist legt fest, bis wann Ihre Dokumente unterschrieben sein müssen.<br/><br/>Wenn Sie eine Frist festlegen möchten, wenden Sie sich bitte an Ihren Administrator.',
      SECURE_EMAIL_OFF_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      SECURE_EMAIL_OFF_BODY:
        'Diese Funktion ist für Ihre Benutzergruppe nicht verfügbar.<br/><br/>Die Frist legt fest, bis wann Ihre Dokumente unterschrieben sein müssen.<br/><br/>Wenn Sie eine Frist festlegen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    ESIGNATURE_REMINDER: {
      ON_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      ON_BODY:
        'In Ihrer Benutzergruppe können Sie diese Einstellung nicht ändern.<br/><br/>Erinnerungen weisen die Empfänger per E-Mail auf Dokumente hin, die auf ihre Unterschrift warten.<br/><br/>Wenn Sie die Erinnerungen ändern möchten, wenden Sie sich bitte an Ihren Administrator.',
      OFF_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      OFF_BODY:
        'Diese Funktion ist für Ihre Benutzergruppe nicht verfügbar.<br/><br/>Erinnerungen weisen die Empfänger per E-Mail auf Dokumente hin, die auf ihre Unterschrift warten.<br/><br/>Wenn Sie Erinnerungen nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
      SECURE_EMAIL_OFF_TITLE: 'Einschränkung Ihrer Benutzergruppe',
      SECURE_EMAIL_OFF_BODY:
        'Diese Funktion ist für Ihre Benutzergruppe nicht verfügbar.<br/><br/>Erinnerungen weisen die Empfänger per E-Mail auf Dokumente hin, die auf ihre Unterschrift warten.<br/><br/>Wenn Sie Erinnerungen nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
  },
  COMPOSE_OPTIONS: {
    REPLY_FREEZE: {
      ON_TITLE: 'Antwortsperre eingeschaltet',
      ON_BODY: 'Die Empfänger können auf diese Nachricht nicht antworten.',
      OFF_TITLE: 'Antwortsperre ausgeschaltet',
      OFF_BODY:
        'Die Empfänger können auf diese Nachricht antworten. Wenn Sie das verhindern möchten, schalten Sie die <strong>Antwortsperre</strong> ein.',
      SECURE_EMAIL_OFF_TITLE: 'Antwortsperre deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Die Antwortsperre verhindert, dass die Empfänger auf eine Nachricht antworten.<br/><br/>Wenn Sie die Antwortsperre nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    REPLYALL_FREEZE: {
      ON_TITLE: 'Sperre für „Allen antworten“ eingeschaltet',
      ON_BODY: 'Die Empfänger können nicht allen zugleich antworten.',
      OFF_TITLE: 'Sperre für „Allen antworten“ ausgeschaltet',
      OFF_BODY:
        'Die Empfänger können allen zugleich antworten. Wenn Sie das verhindern möchten, schalten Sie die <strong>Sperre für „Allen antworten“</strong> ein.',
    },
    FORWARD_FREEZE: {
      ON_TITLE: 'Weiterleitungssperre eingeschaltet',
      ON_BODY: 'Die Empfänger können diese Nachricht nicht weiterleiten.',
      OFF_TITLE: 'Weiterleitungssperre ausgeschaltet',
      OFF_BODY:
        'Die Empfänger können diese Nachricht weiterleiten. Wenn Sie das verhindern möchten, schalten Sie die <strong>Weiterleitungssperre</strong> ein.',
      SECURE_EMAIL_OFF_TITLE: 'Weiterleitungssperre deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Die Weiterleitungssperre verhindert, dass die Empfänger eine Nachricht weiterleiten.<br/><br/>Wenn Sie die Weiterleitungssperre nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    MESSAGE_FREEZE: {
      ON_TITLE: 'Vollsperre eingeschaltet',
      ON_BODY: 'Die Empfänger können diese Nachricht weder beantworten noch weiterleiten.',
      OFF_TITLE: 'Vollsperre ausgeschaltet',
      OFF_BODY:
        'Die Empfänger können diese Nachricht beantworten und weiterleiten. Wenn Sie beides verhindern möchten, schalten Sie die <strong>Vollsperre</strong> ein.',
      DISABLE_TITLE: 'Vollsperre deaktiviert',
      DISABLE_BODY: 'Die Vollsperre ist deaktiviert.',
    },
    MESSAGE_EXPIRY: {
      ON_TITLE: 'Ablaufdatum eingeschaltet',
      ON_BODY: 'Nach dem angezeigten Datum können die Empfänger diese Nachricht nicht mehr öffnen.',
      OFF_TITLE: 'Ablaufdatum ausgeschaltet',
      OFF_BODY:
        'Die Empfänger können diese Nachricht jederzeit öffnen. Wenn Sie das begrenzen möchten, schalten Sie das <strong>Ablaufdatum</strong> ein.',
      DISABLE_TITLE: 'Ablaufdatum deaktiviert',
      DISABLE_BODY:
        'Nach dem Ablaufdatum können die Empfänger eine Nachricht nicht mehr öffnen.<br/><br/>Wenn Sie ein Ablaufdatum festlegen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    SELF_DESTRUCT: {
      ON_TITLE: 'Selbstzerstörung eingeschaltet',
      ON_BODY: 'Jeder Empfänger kann diese Nachricht nur einmal öffnen.',
      OFF_TITLE: 'Selbstzerstörung ausgeschaltet',
      OFF_BODY:
        'Die Empfänger können diese Nachricht beliebig oft öffnen. Wenn sie nur einmal geöffnet werden soll, schalten Sie die <strong>Selbstzerstörung</strong> ein.',
      DISABLE_TITLE: 'Selbstzerstörung deaktiviert',
      DISABLE_BODY:
        'Mit der Selbstzerstörung kann jeder Empfänger eine Nachricht nur einmal öffnen.<br/><br/>Wenn Sie die Selbstzerstörung nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    CONFIDENTIAL: {
      ON_TITLE: '„Vertraulich“ eingeschaltet',
      ON_BODY: 'Die Empfänger geben jedes Mal ihr Kontopasswort ein, wenn sie diese Nachricht öffnen.',
      OFF_TITLE: '„Vertraulich“ ausgeschaltet',
      OFF_BODY:
        'Die Empfänger können diese Nachricht öffnen, ohne ihr Passwort noch einmal einzugeben. Wenn Sie es jedes Mal verlangen möchten, schalten Sie <strong>Vertraulich</strong> ein.',
      SECURE_EMAIL_OFF_TITLE: '„Vertraulich“ deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Mit „Vertraulich“ geben die Empfänger jedes Mal ihr Kontopasswort ein, wenn sie eine Nachricht öffnen.<br/><br/>Wenn Sie „Vertraulich“ nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    FYEO: {
      ON_TITLE: 'FYEO eingeschaltet',
      ON_BODY:
        'Die Empfänger benötigen die PIN des Absenders, um diese Nachricht zu öffnen.<br/>Außerdem gilt:<br>> Dateien und Dokumente können nicht geteilt werden<br>> Dateien und Dokumente können nicht heruntergeladen werden<br>> Dateien und Dokumente können nicht gedruckt werden<br>> Vor dem Unterschreiben wird die PIN erneut verlangt<br/> <br/>Die PIN wird nicht mit der Nachricht gesendet.',
      OFF_TITLE: 'FYEO ausgeschaltet',
      OFF_BODY:
        'Die Empfänger können diese Nachricht ohne PIN öffnen. Wenn Sie sie mit einer PIN schützen möchten, schalten Sie <strong>FYEO</strong> ein.',
      SECURE_EMAIL_OFF_TITLE: 'FYEO deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'FYEO (For Your Eyes Only) schützt eine Nachricht mit einer PIN, die Sie den Empfängern geben.<br/>Außerdem gilt:<br>> Die Nachricht kann nicht weitergeleitet werden<br>> Dateien und Dokumente können nicht geteilt werden<br>> Dateien und Dokumente können nicht heruntergeladen werden<br>> Dateien und Dokumente können nicht gedruckt werden<br>> Vor dem Unterschreiben wird die PIN erneut verlangt<br/><br/>Wenn Sie FYEO nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    TRACKING: {
      ON_TITLE: 'Echtzeit-Nachverfolgung eingeschaltet',
      ON_BODY:
        'Sie sehen, wer diese Nachricht wann abgerufen, beantwortet, weitergeleitet, gedruckt oder gelöscht hat.',
      OFF_TITLE: 'Echtzeit-Nachverfolgung ausgeschaltet',
      OFF_BODY:
        'Sie sehen nicht, was nach dem Senden mit dieser Nachricht geschieht. Wenn Sie es verfolgen möchten, schalten Sie die <strong>Echtzeit-Nachverfolgung</strong> ein.',
      SECURE_EMAIL_OFF_TITLE: 'Echtzeit-Nachverfolgung deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Die Echtzeit-Nachverfolgung zeigt, wer eine Nachricht wann abgerufen, beantwortet, weitergeleitet, gedruckt oder gelöscht hat.<br/><br/>Wenn Sie die Echtzeit-Nachverfolgung nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    SHARED_TRACKING: {
      ON_TITLE: 'Geteilte Nachverfolgung eingeschaltet',
      ON_BODY: 'Auch die Empfänger sehen, was mit dieser Nachricht geschieht.',
      OFF_TITLE: 'Geteilte Nachverfolgung ausgeschaltet',
      OFF_BODY:
        'Nur Sie sehen, was mit dieser Nachricht geschieht. Wenn auch die Empfänger es sehen sollen, schalten Sie die <strong>geteilte Nachverfolgung</strong> ein.',
      SECURE_EMAIL_OFF_TITLE: 'Geteilte Nachverfolgung deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Mit der geteilten Nachverfolgung sehen auch die Empfänger, was mit einer Nachricht geschieht.<br/><br/>Wenn Sie die geteilte Nachverfolgung nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
      TRACKING_OFF_BODY: 'Nicht verfügbar, solange die Echtzeit-Nachverfolgung ausgeschaltet ist.',
    },
    CAMPAIGN_TRACKING: {
      ON_TITLE: 'Echtzeit-Nachverfolgung eingeschaltet',
      ON_BODY:
        'Sie sehen, wer die Nachrichten dieser Kampagne wann abgerufen, beantwortet, weitergeleitet, gedruckt oder gelöscht hat.',
      OFF_TITLE: 'Echtzeit-Nachverfolgung ausgeschaltet',
      OFF_BODY: 'Sie sehen nicht, was nach dem Senden mit den Nachrichten dieser Kampagne geschieht.',
    },
    CAMPAIGN_SHARED_TRACKING: {
      ON_TITLE: 'Geteilte Nachverfolgung eingeschaltet',
      ON_BODY: 'Auch die Empfänger sehen, was mit ihrer Nachricht geschieht.',
      OFF_TITLE: 'Geteilte Nachverfolgung ausgeschaltet',
      OFF_BODY: 'Nur Sie sehen, was mit den Nachrichten dieser Kampagne geschieht.',
    },
    ESIGNATURE_DEADLINE: {
      ON_TITLE: 'Frist eingeschaltet',
      ON_BODY: 'Ihre Dokumente müssen bis zum angezeigten Datum unterschrieben sein.',
      OFF_TITLE: 'Frist ausgeschaltet',
      OFF_BODY:
        'Ihre Dokumente können jederzeit unterschrieben werden. Wenn Sie das begrenzen möchten, schalten Sie die <b>Frist</b> ein.',
      SECURE_EMAIL_OFF_TITLE: 'Frist deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Die Frist legt fest, bis wann Ihre Dokumente unterschrieben sein müssen.<br/><br/>Wenn Sie eine Frist festlegen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    ESIGNATURE_REMINDER: {
      ON_TITLE: 'Erinnerungen eingeschaltet',
      ON_BODY:
        'Die Empfänger im Feld „An“ werden per E-Mail automatisch an Dokumente erinnert, die auf ihre Unterschrift warten. <br/><br/>Nach {1} Tagen wird alle {2} Tage erinnert, höchstens {3} Tage lang.',
      OFF_TITLE: 'Erinnerungen ausgeschaltet',
      OFF_BODY: 'Die Empfänger werden nicht an Dokumente erinnert, die auf ihre Unterschrift warten.',
      SECURE_EMAIL_OFF_TITLE: 'Erinnerungen deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Erinnerungen weisen die Empfänger per E-Mail auf Dokumente hin, die auf ihre Unterschrift warten.<br/><br/>Wenn Sie Erinnerungen nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
  },
  READ_OPTIONS: {
    REPLY_FREEZE: {
      ON_TITLE: 'Antwortsperre eingeschaltet',
      ON_BODY: 'Auf diese Nachricht können Sie nicht antworten.',
      OFF_TITLE: 'Antwortsperre ausgeschaltet',
      OFF_BODY: 'Sie können auf diese Nachricht antworten.',
      SECURE_EMAIL_OFF_TITLE: 'Antwortsperre deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Die Antwortsperre verhindert, dass die Empfänger auf eine Nachricht antworten.<br/><br/>Wenn Sie die Antwortsperre nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    REPLYALL_FREEZE: {
      ON_TITLE: 'Sperre für „Allen antworten“ eingeschaltet',
      ON_BODY: 'Sie können nicht allen zugleich antworten.',
      OFF_TITLE: 'Sperre für „Allen antworten“ ausgeschaltet',
      OFF_BODY: 'Sie können bei dieser Nachricht allen antworten.',
    },
    FORWARD_FREEZE: {
      ON_TITLE: 'Weiterleitungssperre eingeschaltet',
      ON_BODY: 'Diese Nachricht kann nicht weitergeleitet werden.',
      OFF_TITLE: 'Weiterleitungssperre ausgeschaltet',
      OFF_BODY: 'Sie können diese Nachricht weiterleiten.',
      SECURE_EMAIL_OFF_TITLE: 'Weiterleitungssperre deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Die Weiterleitungssperre verhindert, dass die Empfänger eine Nachricht weiterleiten.<br/><br/>Wenn Sie die Weiterleitungssperre nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    MESSAGE_FREEZE: {
      ON_TITLE: 'Vollsperre eingeschaltet',
      ON_BODY: 'Diese Nachricht kann weder beantwortet noch weitergeleitet werden.',
      OFF_TITLE: 'Vollsperre ausgeschaltet',
      OFF_BODY: 'Sie können diese Nachricht beantworten und weiterleiten.',
      DISABLE_TITLE: 'Vollsperre deaktiviert',
      DISABLE_BODY: 'Die Vollsperre ist deaktiviert.',
    },
    MESSAGE_EXPIRY: {
      ON_TITLE: 'Ablaufdatum eingeschaltet',
      ON_BODY:
        'Der Absender hat für diese Nachricht ein Ablaufdatum festgelegt.<br/><br/>Danach kann nur noch der Absender die Nachricht öffnen.',
      OFF_TITLE: 'Ablaufdatum ausgeschaltet',
      OFF_BODY:
        'Der Absender hat für diese Nachricht kein Ablaufdatum festgelegt.<br/><br/>Nach dem Ablaufdatum können die Empfänger eine Nachricht nicht mehr öffnen.',
      DISABLE_TITLE: 'Ablaufdatum deaktiviert',
      DISABLE_BODY:
        'Nach dem Ablaufdatum können die Empfänger eine Nachricht nicht mehr öffnen.<br/><br/>Wenn Sie ein Ablaufdatum festlegen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    SELF_DESTRUCT: {
      ON_TITLE: 'Selbstzerstörung eingeschaltet',
      ON_BODY:
        'Der Absender hat für diese Nachricht die Selbstzerstörung eingeschaltet.<br/><br/>Sie können sie nur einmal öffnen.',
      OFF_TITLE: 'Selbstzerstörung ausgeschaltet',
      OFF_BODY:
        'Der Absender hat für diese Nachricht keine Selbstzerstörung eingeschaltet.<br/><br/>Mit der Selbstzerstörung kann jeder Empfänger eine Nachricht nur einmal öffnen.',
      SECURE_EMAIL_OFF_TITLE: 'Selbstzerstörung deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Mit der Selbstzerstörung kann jeder Empfänger eine Nachricht nur einmal öffnen.<br/><br/>Wenn Sie die Selbstzerstörung nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    CONFIDENTIAL: {
      ON_TITLE: '„Vertraulich“ eingeschaltet',
      ON_BODY: 'Sie müssen jedes Mal Ihr Kontopasswort eingeben, wenn Sie diese Nachricht öffnen.',
      OFF_TITLE: '„Vertraulich“ ausgeschaltet',
      OFF_BODY: 'Sie müssen Ihr Passwort nicht noch einmal eingeben, um diese Nachricht zu öffnen.',
      SECURE_EMAIL_OFF_TITLE: '„Vertraulich“ deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Mit „Vertraulich“ geben die Empfänger jedes Mal ihr Kontopasswort ein, wenn sie eine Nachricht öffnen.<br/><br/>Wenn Sie „Vertraulich“ nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    FYEO: {
      ON_TITLE: 'FYEO eingeschaltet',
      ON_BODY:
        'Die Empfänger benötigen die PIN des Absenders, um diese Nachricht zu öffnen.<br/>Außerdem gilt:<br>> Dateien und Dokumente können nicht geteilt werden<br>> Dateien und Dokumente können nicht heruntergeladen werden<br>> Dateien und Dokumente können nicht gedruckt werden<br>> Vor dem Unterschreiben wird die PIN erneut verlangt<br/> <br/>Die PIN wird nicht mit der Nachricht gesendet.',
      OFF_TITLE: 'FYEO ausgeschaltet',
      OFF_BODY:
        'FYEO (For Your Eyes Only) schützt eine Nachricht mit einer PIN, die Sie den Empfängern geben.<br/>Außerdem gilt:<br>> Die Nachricht kann nicht weitergeleitet werden<br>> Dateien und Dokumente können nicht geteilt werden<br>> Dateien und Dokumente können nicht heruntergeladen werden<br>> Dateien und Dokumente können nicht gedruckt werden<br>> Vor dem Unterschreiben wird die PIN erneut verlangt<br/><br/>Wenn Sie FYEO nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
      SECURE_EMAIL_OFF_TITLE: 'FYEO deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'FYEO (For Your Eyes Only) schützt eine Nachricht mit einer PIN, die Sie den Empfängern geben.<br/>Außerdem gilt:<br>> Die Nachricht kann nicht weitergeleitet werden<br>> Dateien und Dokumente können nicht geteilt werden<br>> Dateien und Dokumente können nicht heruntergeladen werden<br>> Dateien und Dokumente können nicht gedruckt werden<br>> Vor dem Unterschreiben wird die PIN erneut verlangt<br/><br/>Wenn Sie FYEO nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    TRACKING: {
      ON_TITLE: 'Echtzeit-Nachverfolgung eingeschaltet',
      ON_BODY:
        'Der Absender sieht, wer diese Nachricht wann abgerufen, beantwortet, weitergeleitet, gedruckt oder gelöscht hat.',
      OFF_TITLE: 'Echtzeit-Nachverfolgung ausgeschaltet',
      OFF_BODY: 'Niemand sieht, was mit dieser Nachricht geschieht.',
      SECURE_EMAIL_OFF_TITLE: 'Echtzeit-Nachverfolgung deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Mit der Echtzeit-Nachverfolgung sieht der Absender, wer eine Nachricht gelesen hat und was mit ihr geschieht. <br/><br/>Wenn Sie die Echtzeit-Nachverfolgung nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    SHARED_TRACKING: {
      ON_TITLE: 'Geteilte Nachverfolgung eingeschaltet',
      ON_BODY: 'Alle, die diese Nachricht erhalten haben, sehen, was mit ihr geschieht.',
      OFF_TITLE: 'Geteilte Nachverfolgung ausgeschaltet',
      OFF_BODY: 'Nur der Absender sieht, was mit dieser Nachricht geschieht.',
      SECURE_EMAIL_OFF_TITLE: 'Geteilte Nachverfolgung deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Mit der geteilten Nachverfolgung entscheidet der Absender, ob alle Empfänger sehen, wer die Nachricht gelesen hat und was mit ihr geschieht. <br/><br/>Wenn Sie die geteilte Nachverfolgung nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    CAMPAIGN_TRACKING: {
      ON_TITLE: 'Echtzeit-Nachverfolgung eingeschaltet',
      ON_BODY:
        'Der Absender sieht, wer die Nachrichten dieser Kampagne wann abgerufen, beantwortet, weitergeleitet, gedruckt oder gelöscht hat.',
      OFF_TITLE: 'Echtzeit-Nachverfolgung ausgeschaltet',
      OFF_BODY: 'Niemand sieht, was mit den Nachrichten dieser Kampagne geschieht.',
    },
    CAMPAIGN_SHARED_TRACKING: {
      ON_TITLE: 'Geteilte Nachverfolgung eingeschaltet',
      ON_BODY: 'Auch die Empfänger sehen, was mit ihrer Nachricht geschieht.',
      OFF_TITLE: 'Geteilte Nachverfolgung ausgeschaltet',
      OFF_BODY: 'Nur der Absender sieht, was mit den Nachrichten dieser Kampagne geschieht.',
    },
    ESIGNATURE_DEADLINE: {
      ON_TITLE: 'Frist eingeschaltet',
      ON_BODY:
        'Der Absender hat für die Dokumente dieser Nachricht eine Frist festgelegt.<br/><br/>Danach können sie nicht mehr unterschrieben werden.',
      OFF_TITLE: 'Frist ausgeschaltet',
      OFF_BODY:
        'Der Absender hat für die Dokumente dieser Nachricht keine Frist festgelegt.<br/><br/>Die Frist legt fest, bis wann Dokumente unterschrieben sein müssen.',
      SECURE_EMAIL_OFF_TITLE: 'Frist deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Die Frist legt fest, bis wann Ihre Dokumente unterschrieben sein müssen.<br/><br/>Wenn Sie eine Frist festlegen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
    ESIGNATURE_REMINDER: {
      ON_TITLE: 'Erinnerungen eingeschaltet',
      ON_BODY:
        'Der Absender hat für diese Nachricht Erinnerungen eingeschaltet.<br/><br/>Erinnerungen weisen die Empfänger per E-Mail auf Dokumente hin, die auf ihre Unterschrift warten.',
      OFF_TITLE: 'Erinnerungen ausgeschaltet',
      OFF_BODY:
        'Der Absender hat für diese Nachricht keine Erinnerungen eingeschaltet.<br/><br/>Erinnerungen weisen die Empfänger per E-Mail auf Dokumente hin, die auf ihre Unterschrift warten.',
      SECURE_EMAIL_OFF_TITLE: 'Erinnerungen deaktiviert',
      SECURE_EMAIL_OFF_BODY:
        'Erinnerungen weisen die Empfänger per E-Mail auf Dokumente hin, die auf ihre Unterschrift warten.<br/><br/>Wenn Sie Erinnerungen nutzen möchten, wenden Sie sich bitte an Ihren Administrator.',
    },
  },
  SECURE_MESSAGE_TOGGLE: {
    COMPOSE: {
      MESSAGE: 'Diese Nachricht kann nur als sichere Nachricht gesendet werden.',
      OUTLOOK_SECURE: 'Klicken Sie, um diese Nachricht ungesichert zu senden',
      OUTLOOK_UNSECURE: 'Klicken Sie, um diese Nachricht sicher zu senden',
      GOOGLE_SECURE: 'Klicken Sie, um diese Nachricht ungesichert zu senden',
      GOOGLE_UNSECURE: 'Klicken Sie, um diese Nachricht sicher zu senden',
    },
    READ: {
      SECURE: 'Dies ist eine sichere Nachricht.',
      UNSECURE: 'Dies ist eine ungesicherte Nachricht.',
    },
  },
  SECURE_CAMPAIGN_TOGGLE: {
    COMPOSE: {
      CAMPAIGN: 'Diese Kampagne kann nur als sichere Kampagne gesendet werden.',
    },
    READ: {
      SECURE: 'Dies ist eine sichere Kampagne.',
    },
  },
};
