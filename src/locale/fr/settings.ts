/*
 * Supplies the French text for the settings screens as one nested constant: account and alias
 * management, password changes, notification preferences, app listings, portal administration
 * entries and signature tools. It holds only string literals grouped by screen or dialog, with no
 * functions, computed values or mutable state of its own. Both imports are type-only and vanish at
 * compile time, so loading this table does not load the English one. The English table serves
 * purely as the type argument that the French object is checked against. Some strings are complete
 * sentences, while others are fragments or templates whose variable parts are not filled in here.
 */
import type { settings as english } from '../en/settings';
import type { Translated } from '../Locale';

/**
 * Keys are identifiers tied to the English type, so translate values only and keep key spelling
 * and nesting. Placeholders differ by entry and must stay verbatim: {emailAddress} in the alias
 * dialogs, {email_address} in the Outlook activation text, {0} in the password-link popup. Some
 * values carry HTML such as <br/>, <b> and &copy;, so keep tags balanced. The edge spaces in
 * ALIAS_REMOVED_TEXT_1 and ALIAS_REMOVED_TEXT_2 matter: with x between them they read "Voulez-vous
 * retirer x de vos alias d’e-mail ?". The curly apostrophe ’ does not end a single-quoted literal;
 * a straight one would need escaping.
 */
export const settings: Translated<typeof english> = {
  AliasManagemnt: {
    STATUSLEVEL: { MASTER: 'PRINCIPAL', CONFIRMED: 'Confirmé', PASSIVE: 'En attente', PENDING: 'En attente' },
    PROMOTE: 'Rendre principal',
    REMOVE: 'Retirer',
    ERROR: {
      ACCESS_DENIED: 'Impossible d’ajouter l’alias d’e-mail. Contactez votre administrateur pour en savoir plus.',
      EMAIL_EXISTS_AS_MASTER: 'Cet alias est déjà l’adresse e-mail principale d’un compte.',
      EMAIL_EXISTS: 'Cet alias d’e-mail existe déjà.',
    },
    ALIAS_REMOVED_TEXT_1: 'Voulez-vous retirer ',
    ALIAS_REMOVED_TEXT_2: ' de vos alias d’e-mail ?',
  },
  Account: {
    NOTIFICATION_PRESET: 'Profil de notification',
    SELECT_ALL: 'Tout sélectionner',
    UNSELECT_ALL: 'Tout désélectionner',
    MY_WAY: 'Personnalisé',
    NOTIFICATIONS: 'Notifications',
    EMAIL_ADDRESS: 'Adresse e-mail',
    EMAIL: 'E-mail',
    EMAIL_REQUIRED: 'L’adresse e-mail est obligatoire.',
    EMAIL_INVALID: 'Le format de l’adresse e-mail saisie est incorrect. Veuillez réessayer.',
    FIRST_NAME: 'Prénom',
    FIRST_NAME_REQUIRED: 'Le prénom est obligatoire.',
    LAST_NAME: 'Nom',
    LAST_NAME_REQUIRED: 'Le nom est obligatoire.',
    LANGUAGE: 'Langue',
    ACCOUNT_SETTINGS: 'Paramètres du compte',
    ACCOUNT_PREFERENCES: 'Préférences du compte',
    USER_GROUP: 'Groupe d’utilisateurs',
    ALIASES: 'Alias',
    USER_PROFILE: 'Profil de l’utilisateur',
    OUT_OF_OFFICE: 'Réponses automatiques (absence)',
    TOOL_OPTIONS: 'Options des outils',
    CHANGE_PASSWORD: 'Changer le mot de passe',
    ENTER_CURRENT_PASSWORD: 'Mot de passe actuel du portail',
    CHOOSE_NEW_PASSWORD: 'Nouveau mot de passe du portail',
    CONFIRM_NEW_PASSWORD: 'Confirmer le nouveau mot de passe du portail',
    PASSWORD_POLICY_HEAD: 'Règles du mot de passe : ',
    PASSWORD_POLICY_MAX: 'longueur maximale',
    PASSWORD_POLICY_MIN: 'longueur minimale',
    PASSWORD_POLICY_CHAR: 'caractères',
    PASSWORD_POLICY_CAPITAL: 'majuscules',
    PASSWORD_POLICY_NUMERIC: 'chiffres',
    PASSWORD_POLICY_SYMBOLS: 'symboles',
    ENABLE_OFFICE_REPLY: 'Activer la réponse d’absence',
    OFFICE_REPLY_MESSAGE: 'Message d’absence',
    ALLOW_AUTO_RETRIEVAL: 'Ouvrir automatiquement les messages sécurisés',
    HIDE_DID_YOU_KNOW_TIPS: 'Masquer les astuces « Le saviez-vous ? »',
    HIDE_ENABLE_WITH: 'Masquer le menu « Applications »',
    SAVE_SETTINGS: 'Enregistrer les paramètres',
    TERMS_REQUIRED: 'Vous devez accepter la politique de confidentialité pour terminer votre inscription.',
    OLD_PASSWORD_INCORRECT: 'Le mot de passe est incorrect.',
    USER_ACCOUNT_UPDATED: 'Compte mis à jour',
    SECURE_OPTIONS_UPDATED: 'Options mises à jour',
    PUSH_UPDATED: 'Paramètres de notification mis à jour',
    MOBILE: 'Mobile',
    DESKTOP: 'Ordinateur',
    INAPP_PUSH_UPDATED: 'Paramètres de notification mis à jour',
    ALERTS_SETTINGS_TITLE: 'Notifications (e-mail, mobile, ordinateur)',
    PUSH_SETTINGS_TITLE: 'Notifications dans l’application',
    SECURE_EMAIL_OPTIONS: 'Options de messagerie sécurisée',
    RECIPIENT_NOTIFICATION: 'En tant que destinataire, m’avertir quand :',
    CHROME_GMAIL: 'Activer l’affichage intégré pour Gmail',
    CHROME_OFFICE: 'Activer l’affichage intégré pour Microsoft 365 et Outlook Web App',
    MessageSent: 'Je reçois un nouveau message sécurisé',
    MessageRecalled: 'Un message sécurisé est retiré',
    AttachmentEsignSent: 'Un nouveau document attend mon approbation et ma signature',
    SENDER_NOTIFICATION: 'En tant qu’expéditeur, m’avertir quand :',
    MyMessageSent: 'Mon message sécurisé est envoyé et remis',
    MessageReviewed: 'Le Quorvel de mon message sécurisé est consulté',
    MessageReceived: 'Mon message sécurisé est ouvert (déchiffré)',
    MessageReplied: 'Mon message sécurisé reçoit une réponse',
    MessageForwarded: 'Mon message sécurisé est transféré',
    MessagePrinted: 'Mon message sécurisé est imprimé',
    MessageDeleted: 'Mon message sécurisé est supprimé définitivement',
    MessageArchived: 'Mon message sécurisé est archivé',
    AttachmentPreviewed: 'Mon fichier sécurisé est prévisualisé et imprimé (documents à approuver compris)',
    AttachmentPrinted: 'Mon fichier sécurisé est imprimé (documents à approuver compris)',
    AttachmentDownloaded: 'Mon fichier sécurisé est téléchargé (documents à approuver compris)',
    AttachmentEsigned: 'Un document à approuver est signé, terminé ou refusé',
    VIEW_MORE: 'Afficher plus...',
    VIEW_LESS: 'Afficher moins...',
    SETTINGS_UPDATED: 'Les paramètres ont été mis à jour.',
    FIELD_NOT_ALLOWED:
      'Votre groupe d’utilisateurs ne permet pas cette action. Pour en disposer, contactez votre administrateur.',
    FIELD_MANDATORY:
      'Cette fonctionnalité est indispensable au bon fonctionnement de l’application et ne peut pas être désactivée pour le moment.',
    NOTIFICATION_SERVICES_DISABLED: {
      TITLE: 'Notifications désactivées',
      MESSAGE:
        'Les notifications sont désactivées pour votre groupe d’utilisateurs. Pour les activer ou en savoir plus, contactez votre administrateur.',
    },
    SIGNATURE_MESSAGE: 'Options de signature',
    SIGNATURE_MESSAGE_OPTIONS: 'Inclure dans toutes les réponses et tous les transferts',
    ALIAS_MANAGEMENT: 'Gestion des alias d’e-mail',
    ALIAS_MANAGEMENT_EXPLAIN:
      '<p>Un alias d’e-mail est une autre de vos adresses e-mail. Les messages sécurisés qui lui sont envoyés arrivent dans ce compte.<br/><br/>Pour écrire depuis un alias, rendez-le principal. Il devient alors votre adresse e-mail principale.</p>',
    ADD_EMAIL_ALIAS: 'Ajouter un alias d’e-mail',
    CONFIRM_ADD_EMAIL_ALIAS: {
      TITLE: 'Ajouter cet alias d’e-mail ?',
      DESC: 'Lorsque vous ajoutez un alias d’e-mail, un message de confirmation est envoyé à {emailAddress}. Ouvrez-le et cliquez sur le lien pour confirmer que cette adresse e-mail est la vôtre.<br/><br/>Vous pouvez uniquement ajouter des adresses e-mail qui vous appartiennent.',
      CONFIRM: 'Ajouter l’alias >>',
      CANCEL: 'Annuler',
    },
    PASSWORD_UNCONFIRMED: {
      TITLE: 'Votre mot de passe a peut-être été modifié',
      MESSAGE:
        'Nous n’avons pas pu vérifier si votre mot de passe a été modifié. Si l’ancien est refusé, déconnectez-vous, puis reconnectez-vous avec le nouveau.',
    },
    PROMOTE_EMAIL_ALIAS: {
      TITLE: 'Rendre cet alias principal ?',
      DESC: 'Si <b>{emailAddress}</b> devient votre adresse e-mail <b>principale</b>, tous vos prochains messages sécurisés partiront de cette adresse. Si vous utilisez le complément Microsoft Office, faites-en aussi le compte par défaut dans Outlook. Confirmez votre mot de passe actuel, puis choisissez et confirmez le nouveau.',
      DESC_FOR_MOBILE:
        'Si <b>{emailAddress}</b> devient votre adresse e-mail <b>principale</b>, tous vos prochains messages sécurisés partiront de cette adresse. Confirmez votre mot de passe actuel, puis choisissez et confirmez le nouveau.',
      OLD_PASSWORD: 'Ancien mot de passe',
      NEW_PASSWORD: 'Nouveau mot de passe',
      NEW_PASSWORD_CONFIRM: 'Confirmer le nouveau mot de passe',
      CONFIRM: 'Rendre l’alias principal',
      CANCEL: 'Annuler',
      CURRENT_PASSWORD_REQUIRED: 'Saisissez votre mot de passe actuel.',
      NEW_PASSWORD_REQUIRED: 'Saisissez un nouveau mot de passe.',
      NEW_CONFIRM_PASSWORD_REQUIRED: 'Confirmez le nouveau mot de passe.',
      NEW_PASSWORD_REQUIRE_MATCH: 'Les mots de passe saisis ne correspondent pas. Veuillez réessayer.',
      INCORRECT_OLD_PASSWORD_TITLE: 'Mot de passe incorrect',
      INCORRECT_OLD_PASSWORD_MESSAGE: 'Le mot de passe saisi est incorrect. Veuillez réessayer.',
    },
    HELP_PAGE: 'Page d’aide',
    HELP: 'Aide',
    MULTI_LANGUAGE: {
      TITLE: 'Choix de la langue désactivé',
      DISABLE_CONTENT:
        'Le choix de la langue est désactivé pour votre groupe d’utilisateurs. Contactez votre administrateur pour en savoir plus.',
    },
    CANNOT_SAVE_SETTINGS: {
      TITLE: 'Impossible d’enregistrer les paramètres',
      MESSAGE:
        'Le mot de passe saisi est incorrect. Veuillez réessayer. Si le problème persiste, contactez votre administrateur.',
    },
    ALIAS_PROMOTION_SSO: {
      TITLE: 'C’est fait !',
      MESSAGE: 'Votre alias est désormais votre adresse e-mail principale. Reconnectez-vous pour continuer.',
      CONFIRM_TEXT: 'Se déconnecter',
    },
    ABOUT: { TITLE: 'À propos', PATTENTS: '', COPYRIGHT: '&copy; Quorvel. Tous droits réservés.' },
    PASSWORD_MANAGEMENT_VIEW: {
      SIGN_IN_PASSWORD: {
        TITLE: 'Connexion et mots de passe',
        MESSAGE: 'Vous êtes connecté par authentification unique (SSO), avec la méthode indiquée ci-dessous',
      },
      FORGOT_PASSWORD: {
        TITLE: 'Mot de passe oublié ?',
        MESSAGE: 'Nous pouvons vous envoyer un lien pour le réinitialiser.',
        BUTTON_TEXT: 'M’envoyer un lien',
        POPUP: {
          TITLE: 'Consultez vos e-mails',
          MESSAGE:
            'Un lien a été envoyé à {0}. Si vous ne recevez pas le message dans les 5 minutes, regardez dans votre dossier de courrier indésirable.',
          BUTTON_TEXT: 'Fermer',
        },
      },
      CHANGE_PASSWORD: {
        TITLE: 'Changer de mot de passe ?',
        MESSAGE: 'Cliquez ci-dessous pour modifier votre mot de passe',
        MESSAGE_EDITING: 'Remplissez les champs ci-dessous pour changer votre mot de passe',
        BUTTON_TEXT: 'Changer le mot de passe',
      },
      INVALID_PASSQWORD: {
        TITLE: 'Impossible d’enregistrer les paramètres',
        MESSAGE:
          'Le mot de passe saisi est incorrect. Veuillez réessayer. Si le problème persiste, contactez votre administrateur.',
      },
    },
  },
  Apps: {
    Intro: 'Retrouvez vos messages sécurisés partout où vous travaillez.',
    Header: {
      title: 'Applications et extensions',
      description: 'Ajoutez l’une de nos applications ou extensions aux outils que vous utilisez tous les jours.',
    },
    Windows: {
      Outlook: {
        Title: 'Complément Microsoft Office',
        Description: 'Envoyez des messages sécurisés et des fichiers volumineux sans quitter Outlook.',
        ACTIVATION: {
          SUCCESS:
            'Un message de confirmation a été envoyé à {email_address}<br/><br/>Ouvrez-le dans votre boîte de réception pour activer le complément Office en toute sécurité.<br/><br/>Si vous ne le trouvez pas, regardez dans votre dossier de courrier indésirable.<br/><br/>S’il n’est pas arrivé au bout de 5 minutes, contactez votre administrateur.',
        },
      },
      Agent: {
        Title: 'Agent de bureau pour Windows 8 et versions antérieures',
        Description: 'Voyez arriver vos nouveaux messages sécurisés pendant que vous travaillez.',
      },
      Chrome: {
        Title: 'Extension Google Chrome',
        Description: 'Envoyez des messages sécurisés depuis votre messagerie web dans Google Chrome.',
      },
      Edge: {
        Title: 'Extension Microsoft Edge',
        Description: 'Envoyez des messages sécurisés depuis votre messagerie web dans Microsoft Edge.',
      },
      Windows8: {
        Title: 'Application Windows 10',
        Description: 'Lisez et envoyez des messages sécurisés dans une application pour Windows 10.',
      },
      QuickBooks: { Description: '' },
      Windows: 'Windows',
    },
    Mac: {
      App: {
        Title: 'Application Mac pour Yosemite et versions ultérieures',
        Description: 'Lisez et envoyez des messages sécurisés dans une application pour votre Mac.',
      },
      Agent: {
        Title: 'Agent de bureau Mac pour Lion et versions antérieures',
        Description: 'Voyez arriver vos nouveaux messages sécurisés pendant que vous travaillez.',
      },
      Chrome: {
        Title: 'Extension Google Chrome',
        Description: 'Envoyez des messages sécurisés depuis votre messagerie web dans Google Chrome.',
      },
      Mac: 'Mac',
    },
    Mobile: {
      iOS: { Title: 'Application iOS', Description: 'Lisez, envoyez et signez sur votre iPhone ou votre iPad.' },
      Android: {
        Title: 'Application Android',
        Description: 'Lisez, envoyez et signez sur votre téléphone ou votre tablette Android.',
      },
      BlackBerry: { Title: 'Application BlackBerry 10', Description: 'Lisez, envoyez et signez sur votre BlackBerry.' },
      Mobile: 'Mobile',
    },
    Linux: { Chrome: { Title: 'Extension Google Chrome' }, Linux: 'Linux' },
    INSTALL: 'Installer',
  },
  AppsList: {
    Windows: {
      Outlook: { TITLE: 'Complément Microsoft Office', DES: 'Compatible avec Outlook 2010 à 2019' },
      Office365: { TITLE: 'Application Microsoft 365', DES: 'Compatible avec OWA' },
      Dynamics: { TITLE: 'Application Microsoft Dynamics' },
      WINDOWS: 'Windows',
    },
    Mac: { App: { TITLE: 'Application Mac', DES: 'Compatible avec Yosemite et versions ultérieures' }, MAC: 'Mac' },
    Mobile: {
      iOS: { TITLE: 'Application iOS', DES: 'Compatible avec iOS 9.0 et versions ultérieures' },
      Android: { TITLE: 'Application Android', DES: 'Compatible avec Android 4.0 et versions ultérieures' },
      Windows: { TITLE: 'Application Windows 10', DES: 'Compatible avec Windows 10' },
      BlackBerry: { TITLE: 'Application BlackBerry 10', DES: 'Compatible avec les téléphones BlackBerry 10' },
      MOBILE: 'Mobile',
    },
    Linux: { LINUX: 'Linux' },
    Chrome: { TITLE: 'Extension Google Chrome', DES: 'Compatible avec OWA, Gmail, Zimbra et Quickbooks' },
    Salesforce: { TITLE: 'Application Salesforce' },
    Quickbooks: { TITLE: 'Quickbooks Online pour Chrome' },
    COMING: 'Bêta - Contactez votre administrateur pour commencer.',
    INSTALL: 'Installer',
  },
  PortalAdminList: {
    DISABLED: 'Bientôt disponible',
    DASHBOARD: { TITLE: 'Tableau de bord', DES: 'Voir un résumé de l’activité du portail' },
    ADD_USERS: { TITLE: 'Ajouter des utilisateurs', DES: 'Ajouter de nouveaux utilisateurs Pro' },
    MANAGE_USERS: { TITLE: 'Gérer les utilisateurs', DES: 'Gérer les informations et les paramètres des utilisateurs' },
    DLP: { TITLE: 'Protection contre la perte de données', DES: 'Activer le chiffrement automatique par passerelle' },
    AUTH_MANAGEMENT: {
      TITLE: 'Paramètres d’authentification unique',
      DES: 'Choisir comment vos utilisateurs s’identifient',
    },
    DOMAINS: { TITLE: 'Domaines de messagerie', DES: 'Gérer les domaines de votre entreprise' },
    SETTINGS: { TITLE: 'Paramètres des fonctionnalités', DES: 'Activer et désactiver les fonctionnalités du portail' },
    ARCHIVING: { TITLE: 'Archivage tiers', DES: 'Déchiffrer vos données vers des archives tierces' },
    FILES: { TITLE: 'Quorvel', DES: 'Définir les règles des fichiers sécurisés' },
    ESIGNATURES: { TITLE: 'Signatures électroniques', DES: 'Définir les règles d’approbation' },
    QRCODE: { TITLE: 'Codes QR', DES: 'Gérer les codes QR des contenus sécurisés' },
    BULK: { TITLE: 'API d’envoi en nombre', DES: 'Activer l’envoi sécurisé en nombre' },
    DISCLAIMERS: { TITLE: 'Mentions légales', DES: 'Configurer vos conditions d’utilisation' },
    ACCOUNT: { TITLE: 'Compte et paiement\t', DES: 'Gérer vos moyens de paiement' },
    SYSTEM: { TITLE: 'Système', DES: 'Voir les informations système avancées' },
    PORTAL_STATS: { TITLE: 'Statistiques', DES: 'Voir les statistiques détaillées d’utilisation du portail' },
    PORTAL_REPORTS: { TITLE: 'Rapports', DES: 'Télécharger les rapports d’utilisation du portail' },
    APPS: { TITLE: 'Applications', DES: 'Applications pour les utilisateurs et l’entreprise' },
  },
  ViewSetting: { TITLE: 'Paramètres de notification' },
  SettingsList: {
    USER_PROFILE_INFO: {
      TITLE: 'Modifier votre nom et votre langue',
      TOOLTIP: {
        TITLE: 'Profil de l’utilisateur',
        TEXT: 'Votre prénom et votre nom apparaissent dans toute l’application : sur vos messages, dans le suivi de Quorvel et dans les journaux de suivi. Tous les utilisateurs les voient, et vous vous en servez pour signer des fichiers. La langue choisie ici ne concerne que votre compte. Elle ne change rien pour les autres utilisateurs, et vous pouvez écrire vos messages dans la langue de votre choix.',
      },
    },
    CHANGE_PASSWORD_INFO: {
      TITLE: 'Changer votre mot de passe',
      TOOLTIP: {
        TITLE: 'Mot de passe',
        TEXT: 'Réservez ce mot de passe à votre compte sécurisé. Il doit être différent de celui de votre messagerie ordinaire. Votre administrateur peut imposer certaines règles (lettres et chiffres, phrase secrète, etc.).',
      },
    },
    ALERTS_SETTINGS_INFO: {
      TITLE: 'Gérer les notifications par e-mail, sur ordinateur et sur mobile',
      TOOLTIP: {
        TITLE: 'Notifications',
        TEXT: 'Choisissez les notifications que vous souhaitez recevoir sur l’activité de vos messages. Selon votre statut et les paramètres du portail, certains réglages peuvent vous être interdits. Pour les modifier, contactez votre administrateur.',
      },
      MessageSent: {
        PRO_TITLE: 'Notification de nouveau message sécurisé',
        PRO_BODY: 'Recevez une notification pour chaque nouveau message sécurisé.',
        GUEST_TITLE: 'Notification de nouveau message sécurisé',
        GUEST_BODY: 'Recevez une notification pour chaque nouveau message sécurisé.',
        DISABLED_TITLE: 'Notification de nouveau message sécurisé désactivée',
        DISABLED_BODY: 'Cette notification est désactivée. Contactez votre administrateur pour en savoir plus.',
      },
      MessageRecalled: {
        PRO_TITLE: 'Notification de retrait d’un message sécurisé',
        PRO_BODY: 'Recevez une notification lorsqu’un message sécurisé que vous avez reçu est retiré.',
        GUEST_TITLE: 'Restriction du groupe d’utilisateurs',
        GUEST_BODY:
          'Recevez une notification lorsqu’un message sécurisé que vous avez reçu est retiré.<br/><br/>Cette notification n’est pas disponible pour votre groupe d’utilisateurs.',
        DISABLED_TITLE: 'Notification de retrait d’un message sécurisé désactivée',
        DISABLED_BODY: 'Cette notification est désactivée. Contactez votre administrateur pour en savoir plus.',
      },
      AttachmentEsignSent: {
        PRO_TITLE: 'Notification de nouveau document à approuver',
        PRO_BODY: 'Recevez une notification lorsque votre signature est requise sur un nouveau document.',
        GUEST_TITLE: 'Notification de nouveau document à approuver',
        GUEST_BODY: 'Recevez une notification lorsque votre signature est requise sur un nouveau document.',
        DISABLED_TITLE: 'Notification de nouveau document à approuver désactivée',
        DISABLED_BODY: 'Cette notification est désactivée. Contactez votre administrateur pour en savoir plus.',
      },
      MyMessageSent: {
        PRO_TITLE: 'Notification de remise d’un message sécurisé',
        PRO_BODY: 'Recevez une notification lorsque vous envoyez un message sécurisé.',
        GUEST_TITLE: 'Restriction du groupe d’utilisateurs',
        GUEST_BODY:
          'Recevez une notification lorsque vous envoyez un message sécurisé.<br/><br/>Cette notification n’est pas disponible pour votre groupe d’utilisateurs.',
        DISABLED_TITLE: 'Notification de remise d’un message sécurisé désactivée',
        DISABLED_BODY: 'Cette notification est désactivée. Contactez votre administrateur pour en savoir plus.',
      },
      MessageReceived: {
        PRO_TITLE: 'Notification de lecture d’un message sécurisé',
        PRO_BODY: 'Recevez une notification lorsqu’un destinataire a lu votre message sécurisé.',
        GUEST_TITLE: 'Restriction du groupe d’utilisateurs',
        GUEST_BODY:
          'Recevez une notification lorsqu’un destinataire a lu votre message sécurisé.<br/><br/>Cette notification n’est pas disponible pour votre groupe d’utilisateurs.',
        DISABLED_TITLE: 'Notification de lecture d’un message sécurisé désactivée',
        DISABLED_BODY: 'Cette notification est désactivée. Contactez votre administrateur pour en savoir plus.',
      },
      MessageReplied: {
        PRO_TITLE: 'Notification de réponse à un message sécurisé',
        PRO_BODY: 'Recevez une notification lorsqu’un destinataire a répondu à votre message sécurisé.',
        GUEST_TITLE: 'Restriction du groupe d’utilisateurs',
        GUEST_BODY:
          'Recevez une notification lorsqu’un destinataire a répondu à votre message sécurisé.<br/><br/>Cette notification n’est pas disponible pour votre groupe d’utilisateurs.',
        DISABLED_TITLE: 'Notification de réponse à un message sécurisé désactivée',
        DISABLED_BODY: 'Cette notification est désactivée. Contactez votre administrateur pour en savoir plus.',
      },
      MessageForwarded: {
        PRO_TITLE: 'Notification de transfert d’un message sécurisé',
        PRO_BODY: 'Recevez une notification lorsqu’un destinataire a transféré votre message sécurisé.',
        GUEST_TITLE: 'Restriction du groupe d’utilisateurs',
        GUEST_BODY:
          'Recevez une notification lorsqu’un destinataire a transféré votre message sécurisé.<br/><br/>Cette notification n’est pas disponible pour votre groupe d’utilisateurs.',
        DISABLED_TITLE: 'Notification de transfert d’un message sécurisé désactivée',
        DISABLED_BODY: 'Cette notification est désactivée. Contactez votre administrateur pour en savoir plus.',
      },
      MessagePrinted: {
        PRO_TITLE: 'Notification d’impression d’un message sécurisé',
        PRO_BODY: 'Recevez une notification lorsqu’un destinataire a imprimé votre message sécurisé.',
        GUEST_TITLE: 'Restriction du groupe d’utilisateurs',
        GUEST_BODY:
          'Recevez une notification lorsqu’un destinataire a imprimé votre message sécurisé.<br/><br/>Cette notification n’est pas disponible pour votre groupe d’utilisateurs.',
        DISABLED_TITLE: 'Notification d’impression d’un message sécurisé désactivée',
        DISABLED_BODY: 'Cette notification est désactivée. Contactez votre administrateur pour en savoir plus.',
      },
      AttachmentPreviewed: {
        PRO_TITLE: 'Notification d’aperçu d’un fichier sécurisé',
        PRO_BODY:
          'Recevez une notification lorsqu’un destinataire prévisualise un fichier ou un document sécurisé que vous avez envoyé.',
        GUEST_TITLE: 'Restriction du groupe d’utilisateurs',
        GUEST_BODY:
          'Recevez une notification lorsqu’un destinataire prévisualise un fichier ou un document sécurisé que vous avez envoyé.<br/><br/>Cette notification n’est pas disponible pour votre groupe d’utilisateurs.',
        DISABLED_TITLE: 'Notification d’aperçu d’un fichier sécurisé désactivée',
        DISABLED_BODY: 'Cette notification est désactivée. Contactez votre administrateur pour en savoir plus.',
      },
      AttachmentPrinted: {
        PRO_TITLE: 'Notification d’impression d’un fichier sécurisé',
        PRO_BODY:
          'Recevez une notification lorsqu’un destinataire imprime, depuis l’aperçu, un fichier ou un document sécurisé que vous avez envoyé.',
        GUEST_TITLE: 'Restriction du groupe d’utilisateurs',
        GUEST_BODY:
          'Recevez une notification lorsqu’un destinataire imprime, depuis l’aperçu, un fichier ou un document sécurisé que vous avez envoyé.<br/><br/>Cette notification n’est pas disponible pour votre groupe d’utilisateurs.',
        DISABLED_TITLE: 'Notification d’impression d’un fichier sécurisé désactivée',
        DISABLED_BODY: 'Cette notification est désactivée. Contactez votre administrateur pour en savoir plus.',
      },
      AttachmentDownloaded: {
        PRO_TITLE: 'Notification de téléchargement d’un fichier sécurisé',
        PRO_BODY:
          'Recevez une notification lorsqu’un destinataire télécharge un fichier ou un document sécurisé que vous avez envoyé.',
        GUEST_TITLE: 'Restriction du groupe d’utilisateurs',
        GUEST_BODY:
          'Recevez une notification lorsqu’un destinataire télécharge un fichier ou un document sécurisé que vous avez envoyé.<br/><br/>Cette notification n’est pas disponible pour votre groupe d’utilisateurs.',
        DISABLED_TITLE: 'Notification de téléchargement d’un fichier sécurisé désactivée',
        DISABLED_BODY: 'Cette notification est désactivée. Contactez votre administrateur pour en savoir plus.',
      },
      AttachmentEsigned: {
        PRO_TITLE: 'Notification de document approuvé',
        PRO_BODY: 'Recevez une notification lorsqu’un document a été signé par un signataire ou par tous.',
        GUEST_TITLE: 'Notification de document approuvé',
        GUEST_BODY:
          'Que vous soyez expéditeur ou destinataire, recevez une notification lorsqu’un document a été signé par un signataire ou par tous.',
        DISABLED_TITLE: 'Notification de document approuvé désactivée',
        DISABLED_BODY: 'Cette notification est désactivée. Contactez votre administrateur pour en savoir plus.',
      },
    },
    ALIAS_MANAGEMENT_INFO: {
      TITLE: 'Configurer et gérer les alias d’e-mail',
      TOOLTIP: {
        TITLE: 'Alias d’e-mail',
        TEXT: 'Les messages sécurisés envoyés à vos alias d’e-mail arrivent dans cette boîte de réception sécurisée. Cette fonctionnalité avancée est à utiliser avec prudence : la plupart des utilisateurs n’ont rien à modifier ici. En cas de doute, contactez votre administrateur.',
      },
    },
    OUT_OF_OFFICE_INFO: {
      TITLE: 'Gérer votre message d’absence',
      TOOLTIP: { TITLE: 'Réponses automatiques', TEXT: 'Créez et gérez le message envoyé en votre absence.' },
    },
    SIGNATURE_MESSAGE_INFO: {
      TITLE: 'Gérer votre signature d’e-mail',
      TOOLTIP: {
        TITLE: 'Signature d’e-mail',
        TEXT: 'Créez et gérez la signature ajoutée à vos messages sécurisés. Elle apparaît sur tous vos nouveaux messages, ainsi que sur vos réponses et vos transferts. Vous pouvez aussi créer une signature personnelle pour signer des documents. Selon votre statut et les paramètres du portail, les signatures électroniques peuvent ne pas être disponibles. Contactez votre administrateur pour en savoir plus.',
      },
    },
    HELP_INFO: {
      TITLE: 'Obtenir de l’aide',
      TOOLTIP: {
        TITLE: 'Aide en ligne',
        TEXT: 'Besoin d’en savoir plus ? Consultez la base de connaissances et l’assistance de Quorvel.',
      },
    },
    USER_SIGNATURE: {
      TITLE: 'Gérer votre signature électronique',
      TOOLTIP: {
        TITLE: 'Signature électronique',
        TEXT: 'Choisissez l’aspect de votre signature et de votre paraphe sur les documents que vous signez. Importez une image ou dessinez directement à l’écran.',
      },
      CANVAS: {
        DRAW: 'Dessiner',
        CLEAR: 'Effacer',
        CANCEL: 'Annuler',
        SAVE: 'Enregistrer',
        UPLOAD: 'Importer...',
        DEFAULT: 'Par défaut',
      },
      MANAGE: {
        TITLE: 'Votre signature et votre paraphe actuels',
        SIGNATURE: 'Signature',
        INITIALS: 'Paraphe',
        REPLACE_ADVICE:
          'La signature et le paraphe ci-dessus remplacent votre nom saisi dans tous les documents que vous signez.',
        REPLACE_ADVICE_MOBILE:
          'La signature ci-dessus remplace votre nom saisi dans tous les documents que vous signez.',
        DRAW_MY_OWN: 'Dessiner ma signature et mon paraphe',
        DRAW_MY_OWN_MOBILE: 'Dessiner ma signature',
        DRAW_MY_OWN_INITIALS_MOBILE: 'Dessiner mon paraphe',
        CLOSE: 'Fermer',
      },
      SAVE_CONFIRM: {
        TITLE: 'Signature non enregistrée',
        MESSAGE:
          'Votre signature n’a pas été enregistrée. Voulez-vous vraiment continuer sans l’enregistrer ? La signature actuellement enregistrée sera utilisée.',
        CONFIRM: 'Oui, utiliser mon ancienne signature',
        CANCEL: 'Annuler',
      },
      EMPTY: {
        TITLE: 'Signature électronique vide',
        MESSAGE: 'Dessinez ou importez une nouvelle signature électronique, puis réessayez.',
      },
    },
    HELP_ME_CHOOSE: 'M’aider à choisir...',
    UPDATING: {
      CONFIRM_TEXT: 'Enregistrer',
      CANCEL_TEXT: 'Ne pas enregistrer',
      TITLE: 'Enregistrer les paramètres ?',
      TEXT: 'Vos paramètres n’ont pas été enregistrés. Voulez-vous les enregistrer ?',
    },
  },
};
