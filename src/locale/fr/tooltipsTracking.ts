/*
 * Holds the French tooltip texts about secure messages, files and documents: what each tracking
 * event means, why tracking may be off or hidden, and what the statuses, dates and identifiers
 * stand for. It is plain data with no logic, grouped first by subject and then by event or state.
 * Many entries pair a `TITLE` that explains the event or field with a `CONTENT` that gives the
 * details. The English table is imported for its type alone, so it ties the keys here to the
 * English ones without bringing the English texts in at run time.
 */
import type { tooltipsTracking as english } from '../en/tooltipsTracking';
import type { Translated } from '../Locale';

/**
 * Keep `<name>`, `<date>`, `<time>` and `{size}` letter for letter, since they mark places for
 * values the texts lack. Some texts are sentence endings that need a subject in front, such as the
 * two `MESSAGE` texts, whose leading space separates the words. The list of states is repeated in
 * full under each status that shows it: five times for messages, four for files, three for
 * documents. A change to one copy must be made in the others of its group. Typographic apostrophes
 * (’) let French elisions stand in single-quoted strings without escaping.
 */
export const tooltipsTracking: Translated<typeof english> = {
  FILE_TRACKING: {
    SENT: { TITLE: 'Indique que l’utilisateur a reçu un fichier.' },
    REVIEWED: {
      TITLE: 'Indique que l’utilisateur a consulté les détails du message pour ce fichier.',
      CONTENT: '<b><name></b> a <b>consulté</b> le <b>Quorvel</b> de ce fichier le <b><date></b> à <b><time></b>.',
    },
    PREVIEWED: {
      TITLE: 'Indique que l’utilisateur a prévisualisé le fichier.',
      CONTENT: '<b><name></b> a <b>prévisualisé</b> ce fichier le <b><date></b> à <b><time></b>.',
      DISABLED: 'L’aperçu du fichier n’est pas disponible.',
    },
    DOWNLOADED: {
      TITLE: 'Indique que l’utilisateur a téléchargé le fichier.',
      CONTENT: '<b><name></b> a <b>téléchargé</b> ce fichier le <b><date></b> à <b><time></b>.',
    },
    SHARED: {
      TITLE: 'Indique que l’utilisateur a partagé ce fichier.',
      CONTENT: '<b><name></b> a <b>partagé</b> ce fichier le <b><date></b> à <b><time></b>.',
      DISABLED: 'Le partage du fichier n’est pas disponible.',
    },
    PRINTED: {
      TITLE: 'Indique que l’utilisateur a imprimé le fichier.',
      CONTENT: '<b><name></b> a <b>imprimé</b> ce fichier le <b><date></b> à <b><time></b>.',
      DISABLED: 'L’impression du fichier n’est pas disponible.',
    },
    DELETED: {
      TITLE: 'Indique que l’utilisateur a supprimé le fichier.',
      CONTENT: '<b><name></b> a <b>supprimé</b> ce fichier le <b><date></b> à <b><time></b>.',
    },
    RECALLED: {
      TITLE: 'Ce fichier n’est plus accessible, car le message qui le contenait a été retiré.',
      CONTENT: '<b><name></b> a <b>retiré</b> ce fichier le <b><date></b> à <b><time></b>.',
    },
    DISABLEDTRACKING: {
      TITLE: 'Le suivi en temps réel est désactivé pour ce fichier sécurisé.',
      CONTENT: 'Personne ne voit ce que devient ce fichier.',
    },
    NOSHARETRACKING: {
      TITLE: 'Le suivi en temps réel de ce fichier sécurisé n’est pas partagé.',
      CONTENT: 'Seul l’expéditeur voit ce que devient ce fichier.',
    },
    SECURE_EMAIL_DISABLED_FILE:
      'Le suivi en temps réel permet à l’expéditeur de voir qui a prévisualisé ce fichier et ce que chacun en a fait. <br/><br/>Pour l’activer, contactez votre administrateur.',
    GUEST: {
      SHARED: {
        TITLE: 'Restriction du groupe d’utilisateurs',
        CONTENT: 'Votre groupe d’utilisateurs ne peut pas voir qui a partagé ce fichier.',
      },
      PRINTED: {
        TITLE: 'Restriction du groupe d’utilisateurs',
        CONTENT: 'Votre groupe d’utilisateurs ne peut pas voir qui a imprimé ce fichier.',
      },
      DELETED: {
        TITLE: 'Restriction du groupe d’utilisateurs',
        CONTENT: 'Votre groupe d’utilisateurs ne peut pas voir qui a supprimé ce fichier.',
      },
    },
  },
  DOCUMENT_TRACKING: {
    SENT: { TITLE: 'Indique que l’utilisateur a reçu un document à approuver.' },
    DECLINED: { TITLE: 'Indique que l’utilisateur a refusé de signer le document à approuver.' },
    REVIEWED: {
      TITLE: 'Indique que l’utilisateur a consulté les détails du message pour ce document.',
      CONTENT: '<b><name></b> a <b>consulté</b> le <b>Quorvel</b> de ce document le <b><date></b> à <b><time></b>.',
    },
    PREVIEWED: {
      TITLE: 'Indique que l’utilisateur a prévisualisé le document.',
      CONTENT: '<b><name></b> a <b>prévisualisé</b> ce document le <b><date></b> à <b><time></b>.',
    },
    DOWNLOADED: {
      TITLE: 'Indique que l’utilisateur a téléchargé le document.',
      CONTENT: '<b><name></b> a <b>téléchargé</b> ce document le <b><date></b> à <b><time></b>.',
    },
    ESIGNED: {
      TITLE: 'Indique que l’utilisateur a signé le document.',
      CONTENT: '<b><name></b> a <b>signé</b> ce document le <b><date></b> à <b><time></b>.',
    },
    PRINTED: {
      TITLE: 'Indique que l’utilisateur a imprimé le document.',
      CONTENT: '<b><name></b> a <b>imprimé</b> ce document le <b><date></b> à <b><time></b>.',
    },
    REMINDED: {
      TITLE: 'Indique que l’utilisateur a reçu un rappel pour ce document.',
      CONTENT: '<b><name></b> a reçu un <b>rappel</b> pour ce document le <b><date></b> à <b><time></b>.',
    },
    DELETED: {
      TITLE: 'Indique que l’utilisateur a supprimé le document.',
      CONTENT: '<b><name></b> a <b>supprimé</b> ce document le <b><date></b> à <b><time></b>.',
    },
    RECALLED: {
      TITLE: 'Ce document n’est plus accessible, car le message qui le contenait a été retiré.',
      CONTENT: '<b><name></b> a <b>retiré</b> ce document le <b><date></b> à <b><time></b>.',
    },
    DISABLEDTRACKING: {
      TITLE: 'Le suivi en temps réel est désactivé pour ce document.',
      CONTENT: 'Personne ne voit ce que devient ce document.',
    },
    NOSHARETRACKING: {
      TITLE: 'Le suivi en temps réel de ce document n’est pas partagé.',
      CONTENT: 'Seul l’expéditeur voit ce que devient ce document.',
    },
    DISABLEDTRACKINGS: {
      ESIGNATURE_VIEWER: 'Ce destinataire n’a pas à signer.',
      ESIGNATURE_DEADLINE_PASSED: 'La date limite du document est dépassée.',
      ESIGNATURE_DECLINED: 'a refusé le document.',
      ESIGNATURE_SIGNED: 'Cet utilisateur a déjà signé le document.',
    },
    SECURE_EMAIL_DISABLED_DOCUMENT:
      'Le suivi en temps réel permet à l’expéditeur de voir qui a prévisualisé ce document et ce que chacun en a fait. <br/><br/>Pour l’activer, contactez votre administrateur.',
    UNSIGNED: {
      MESSAGE: ' n’a pas encore signé votre document. Voulez-vous envoyer un rappel ?',
      RESEND: 'Envoyer un rappel',
      RESEND_ALL: 'Rappel à tous ceux qui n’ont pas signé',
      UNABLE_FOR_REMINDER: ' n’a pas à signer ce document.',
      UNABLE_FOR_REMINDER_DEADLINE: 'La date limite d’approbation est dépassée. Vous ne pouvez plus envoyer de rappel.',
    },
    GUEST: {
      PRINTED: {
        TITLE: 'Restriction du groupe d’utilisateurs',
        CONTENT: 'Votre groupe d’utilisateurs ne peut pas voir qui a imprimé le document.',
      },
      DELETED: {
        TITLE: 'Restriction du groupe d’utilisateurs',
        CONTENT: 'Votre groupe d’utilisateurs ne peut pas voir qui a supprimé le document.',
      },
    },
  },
  TRACKING: {
    SENT: { TITLE: 'Indique que l’utilisateur a reçu un nouveau message.' },
    REVIEWED: {
      TITLE: 'Indique que l’utilisateur a consulté les détails du message.',
      CONTENT:
        '<b><name></b> a <b>consulté</b> le <b>Quorvel</b> de ce message sécurisé le <b><date></b> à <b><time></b>.',
    },
    RETRIEVED: {
      TITLE: 'Indique que l’utilisateur a ouvert (déchiffré) le message sécurisé.',
      CONTENT: '<b><name></b> a <b>ouvert</b> ce message sécurisé le <b><date></b> à <b><time></b>.',
    },
    REPLIED: {
      TITLE: 'Indique que l’utilisateur a répondu au message sécurisé.',
      CONTENT: '<b><name></b> a <b>répondu</b> à ce message sécurisé le <b><date></b> à <b><time></b>.',
    },
    FORWARD: {
      TITLE: 'Indique que l’utilisateur a transféré le message sécurisé.',
      CONTENT: '<b><name></b> a <b>transféré</b> ce message sécurisé le <b><date></b> à <b><time></b>.',
    },
    PRINTED: {
      TITLE: 'Indique que l’utilisateur a imprimé le message sécurisé.',
      CONTENT: '<b><name></b> a <b>imprimé</b> ce message sécurisé le <b><date></b> à <b><time></b>.',
    },
    DELETED: {
      TITLE: 'Indique que l’utilisateur a supprimé le message sécurisé.',
      CONTENT: '<b><name></b> a <b>supprimé</b> ce message sécurisé le <b><date></b> à <b><time></b>.',
    },
    RECALLED: {
      TITLE: 'Ce message sécurisé a été retiré.',
      CONTENT: '<b><name></b> a <b>retiré</b> ce message sécurisé le <b><date></b> à <b><time></b>.',
    },
    DISABLEDTRACKING: {
      TITLE: 'Le suivi en temps réel est désactivé pour ce message sécurisé.',
      CONTENT: 'Personne ne voit ce que devient ce message.',
    },
    NOSHARETRACKING: {
      TITLE: 'Le suivi en temps réel de ce message sécurisé n’est pas partagé.',
      CONTENT: 'Seul l’expéditeur voit ce que devient ce message.',
    },
    UNSECURE_EMAIL_DISABLED: {
      TITLE: 'E-mail simple',
      CONTENT: 'Le suivi en temps réel est réservé aux messages sécurisés.',
    },
    SECURE_EMAIL_DISABLED:
      'Le suivi en temps réel permet à l’expéditeur de voir qui a lu ce message et ce que chacun en a fait. <br/><br/>Pour l’activer, contactez votre administrateur.',
    SECURE_EMAIL_DISABLED_FILE:
      'Le suivi en temps réel permet à l’expéditeur de voir qui a prévisualisé ce fichier et ce que chacun en a fait. <br/><br/>Pour l’activer, contactez votre administrateur.',
    UNVIEW: {
      MESSAGE: ' n’a pas encore ouvert votre message. Voulez-vous renvoyer une notification ?',
      RESEND: 'Oui, renvoyer la notification',
      RESEND_ALL: 'Notifier tous ceux qui n’ont pas lu',
    },
    GUEST: {
      REPLIED: {
        TITLE: 'Restriction du groupe d’utilisateurs',
        CONTENT: 'Votre groupe d’utilisateurs ne peut pas voir qui a répondu à ce message.',
      },
      FORWARD: {
        TITLE: 'Restriction du groupe d’utilisateurs',
        CONTENT: 'Votre groupe d’utilisateurs ne peut pas voir qui a transféré ce message.',
      },
      PRINTED: {
        TITLE: 'Restriction du groupe d’utilisateurs',
        CONTENT: 'Votre groupe d’utilisateurs ne peut pas voir qui a imprimé ce message.',
      },
      DELETED: {
        TITLE: 'Restriction du groupe d’utilisateurs',
        CONTENT: 'Votre groupe d’utilisateurs ne peut pas voir qui a supprimé ce message.',
      },
    },
  },
  ATTACHMENTS: {
    LIMIT: {
      TITLE: 'Fichiers volumineux sécurisés',
      CONTENT:
        'Pour ajouter des fichiers volumineux, glissez-les dans la zone ci-dessus, ou cliquez dessus et sélectionnez-les. Les destinataires peuvent les prévisualiser ou les télécharger.',
    },
    VIEW: {
      TITLE: 'Fichiers volumineux sécurisés',
      CONTENT:
        'Les fichiers sécurisés de ce message figurent ci-dessus. Vous pouvez les prévisualiser ou les télécharger.',
    },
    SECURE_EMAIL_DISABLED: {
      TITLE: 'Fichiers sécurisés désactivés',
      CONTENT:
        'La taille des pièces jointes est actuellement limitée à {size}. <br/><br/>Les fichiers sécurisés permettent à l’expéditeur de joindre des fichiers à tous ses messages. <br/><br/>Pour les activer, contactez votre administrateur.',
    },
  },
  MSG_ID: {
    TITLE: 'N° de suivi',
    CONTENT:
      'Chaque message sécurisé a un identifiant unique (N° de suivi ou GUID). Cliquez dessus pour copier les informations destinées à l’assistance.',
  },
  TRACKING_METHOD: {
    TITLE: 'Méthode',
    CONTENT: 'Indique si ce message a été envoyé comme message sécurisé ou comme e-mail simple.',
  },
  TRACKING_STATUS: {
    STATUS_ACTIVE: {
      TITLE: 'Ce message est <b>actif</b>',
      CONTENT:
        'Un message peut avoir cinq états.<br/><br/><b>Actif</b> : le message peut être ouvert.<br/><br/><b>Brouillon</b> : le message n’a pas encore été envoyé.<br/><br/><b>Expiré</b> : les <b>destinataires</b> ne peuvent plus ouvrir le message.<br/><br/><b>Retiré</b> : l’expéditeur a repris le message. Personne ne peut l’ouvrir.<br/><br/><b>Détruit</b> : le message a été supprimé définitivement.',
    },
    STATUS_DRAFT: {
      TITLE: 'Ce message est un <b>brouillon</b>',
      CONTENT:
        'Un message peut avoir cinq états.<br/><br/><b>Actif</b> : le message peut être ouvert.<br/><br/><b>Brouillon</b> : le message n’a pas encore été envoyé.<br/><br/><b>Expiré</b> : les <b>destinataires</b> ne peuvent plus ouvrir le message.<br/><br/><b>Retiré</b> : l’expéditeur a repris le message. Personne ne peut l’ouvrir.<br/><br/><b>Détruit</b> : le message a été supprimé définitivement.',
    },
    STATUS_EXPIRED: {
      TITLE: 'Ce message a <b>expiré</b>',
      CONTENT:
        'Un message peut avoir cinq états.<br/><br/><b>Actif</b> : le message peut être ouvert.<br/><br/><b>Brouillon</b> : le message n’a pas encore été envoyé.<br/><br/><b>Expiré</b> : les <b>destinataires</b> ne peuvent plus ouvrir le message.<br/><br/><b>Retiré</b> : l’expéditeur a repris le message. Personne ne peut l’ouvrir.<br/><br/><b>Détruit</b> : le message a été supprimé définitivement.',
    },
    STATUS_RECALLED: {
      TITLE: 'Ce message a été <b>retiré</b>',
      CONTENT:
        'Un message peut avoir cinq états.<br/><br/><b>Actif</b> : le message peut être ouvert.<br/><br/><b>Brouillon</b> : le message n’a pas encore été envoyé.<br/><br/><b>Expiré</b> : les <b>destinataires</b> ne peuvent plus ouvrir le message.<br/><br/><b>Retiré</b> : l’expéditeur a repris le message. Personne ne peut l’ouvrir.<br/><br/><b>Détruit</b> : le message a été supprimé définitivement.',
    },
    STATUS_SHREDDED: {
      TITLE: 'Ce message a été <b>détruit</b>',
      CONTENT:
        'Un message peut avoir cinq états.<br/><br/><b>Actif</b> : le message peut être ouvert.<br/><br/><b>Brouillon</b> : le message n’a pas encore été envoyé.<br/><br/><b>Expiré</b> : les <b>destinataires</b> ne peuvent plus ouvrir le message.<br/><br/><b>Retiré</b> : l’expéditeur a repris le message. Personne ne peut l’ouvrir.<br/><br/><b>Détruit</b> : le message a été supprimé définitivement.',
    },
  },
  TRACKING_SENT: { TITLE: 'Date d’envoi du message', CONTENT: 'La date et l’heure d’envoi de ce message.' },
  TRACKING_SENDER: { TITLE: 'Expéditeur du message', CONTENT: 'La personne qui a envoyé ce message.' },
  TRACKING_ARCHIVE: {
    TITLE: 'Date d’archivage du message',
    CONTENT:
      'Si une date est indiquée, ce message a été archivé ce jour-là. Si vous voyez « N/A », il n’a pas été archivé.',
  },
  MESSAGE_RETENTION: {
    TITLE: 'Durée de conservation',
    CONTENT:
      'Si une date est indiquée, ce message est conservé jusqu’à ce jour, puis supprimé définitivement.<br/><br/>Si vous voyez « N/A », il est conservé sans limite de temps.',
  },
  MESSAGE_FREEZE: {
    TITLE: 'Date de blocage du message',
    CONTENT:
      'Si une date est indiquée, il n’est plus possible de répondre à ce message ni de le transférer après ce jour.',
  },
  MESSAGE_EXPIRY: {
    TITLE: 'Date d’expiration du message',
    CONTENT:
      'Si une date est indiquée, ce message expire ce jour-là, selon le choix de l’expéditeur. Son contenu, ses fichiers et ses documents à approuver ne seront alors plus disponibles.<br/><br/>Si vous voyez « N/A », ce message n’a pas de date d’expiration.',
  },
  CAMPAIGN_MESSAGE_EXPIRY: {
    TITLE: 'Date d’expiration de la campagne',
    CONTENT:
      'Si une date est indiquée, cette campagne expire ce jour-là, selon le choix de l’expéditeur. Le contenu des messages, les fichiers et les documents à approuver ne seront alors plus disponibles.<br><br>Si vous voyez « N/A », cette campagne n’a pas de date d’expiration.',
  },
  FILE_METHOD: { TITLE: 'Méthode', CONTENT: 'Indique comment ce fichier a été envoyé.' },
  FILE_STATUS: {
    STATUS_ACTIVE: {
      TITLE: 'Ce fichier est <b>actif</b>',
      CONTENT:
        'Un fichier peut avoir quatre états.<br/><br/><b>Actif</b> : le fichier peut être ouvert.<br/><br/><b>Supprimé</b> : le fichier a été supprimé par son propriétaire.<br/><br/><b>Expiré</b> : les destinataires ne peuvent plus ouvrir le fichier.<br/><br/><b>Détruit</b> : le fichier a été supprimé définitivement.',
    },
    STATUS_DRAFT: { TITLE: '', CONTENT: '' },
    STATUS_EXPIRED: {
      TITLE: 'Ce fichier a <b>expiré</b>',
      CONTENT:
        'Un fichier peut avoir quatre états.<br/><br/><b>Actif</b> : le fichier peut être ouvert.<br/><br/><b>Supprimé</b> : le fichier a été supprimé par son propriétaire.<br/><br/><b>Expiré</b> : les destinataires ne peuvent plus ouvrir le fichier.<br/><br/><b>Détruit</b> : le fichier a été supprimé définitivement.',
    },
    STATUS_RECALLED: { TITLE: '', CONTENT: '' },
    STATUS_DELETED: {
      TITLE: 'Ce fichier a été <b>supprimé</b>',
      CONTENT:
        'Un fichier peut avoir quatre états.<br/><br/><b>Actif</b> : le fichier peut être ouvert.<br/><br/><b>Supprimé</b> : le fichier a été supprimé par son propriétaire.<br/><br/><b>Expiré</b> : les destinataires ne peuvent plus ouvrir le fichier.<br/><br/><b>Détruit</b> : le fichier a été supprimé définitivement.',
    },
    STATUS_SHREDDED: {
      TITLE: 'Ce fichier a été <b>détruit</b>',
      CONTENT:
        'Un fichier peut avoir quatre états.<br/><br/><b>Actif</b> : le fichier peut être ouvert.<br/><br/><b>Supprimé</b> : le fichier a été supprimé par son propriétaire.<br/><br/><b>Expiré</b> : les destinataires ne peuvent plus ouvrir le fichier.<br/><br/><b>Détruit</b> : le fichier a été supprimé définitivement.',
    },
  },
  FILE_DATE: { TITLE: 'Date d’importation du fichier', CONTENT: 'La date et l’heure d’importation de ce fichier.' },
  FILE_BY: { TITLE: 'Fichier importé par', CONTENT: 'La personne qui a importé ce fichier.' },
  FILE_FORMAT: { TITLE: 'Format du fichier', CONTENT: 'Le type de ce fichier, par exemple PDF.' },
  FILE_SIZE: { TITLE: 'Taille du fichier', CONTENT: 'La taille de ce fichier.' },
  FILE_ARCHIVE: {
    TITLE: 'Date d’archivage du fichier',
    CONTENT:
      'Si une date est indiquée, ce fichier a été archivé ce jour-là.<br/><br/>Si vous voyez « N/A », il n’a pas été archivé.',
  },
  FILE_GUID: {
    TITLE: 'N° de suivi',
    CONTENT:
      'Chaque fichier sécurisé a un identifiant unique (N° de suivi ou GUID). Cliquez dessus pour copier les informations destinées à l’assistance.',
  },
  DOCUMENT_METHOD: { TITLE: 'Méthode', CONTENT: 'Indique comment ce document a été envoyé.' },
  DOCUMENT_STATUS: {
    STATUS_ACTIVE: {
      TITLE: 'Ce document est <b>actif</b>',
      CONTENT:
        'Un document peut avoir trois états.<br/><br/><b>Actif</b> : le document peut être ouvert.<br/><br/><b>Supprimé</b> : le document a été supprimé par son propriétaire.<br/><br/><b>Détruit</b> : le document a été supprimé définitivement.',
    },
    STATUS_DRAFT: { TITLE: '', CONTENT: '' },
    STATUS_EXPIRED: { TITLE: '', CONTENT: '' },
    STATUS_RECALLED: { TITLE: '', CONTENT: '' },
    STATUS_DELETED: {
      TITLE: 'Ce document a été <b>supprimé</b>',
      CONTENT:
        'Un document peut avoir trois états.<br/><br/><b>Actif</b> : le document peut être ouvert.<br/><br/><b>Supprimé</b> : le document a été supprimé par son propriétaire.<br/><br/><b>Détruit</b> : le document a été supprimé définitivement.',
    },
    STATUS_SHREDDED: {
      TITLE: 'Ce document a été <b>détruit</b>',
      CONTENT:
        'Un document peut avoir trois états.<br/><br/><b>Actif</b> : le document peut être ouvert.<br/><br/><b>Supprimé</b> : le document a été supprimé par son propriétaire.<br/><br/><b>Détruit</b> : le document a été supprimé définitivement.',
    },
  },
  DOCUMENT_DATE: {
    TITLE: 'Date d’importation du document',
    CONTENT: 'La date et l’heure d’importation de ce document.',
  },
  DOCUMENT_BY: { TITLE: 'Document importé par', CONTENT: 'La personne qui a importé ce document.' },
  DOCUMENT_FORMAT: { TITLE: 'Format du document', CONTENT: 'Le type de ce document, par exemple PDF.' },
  DOCUMENT_DEADLINE: {
    TITLE: 'Date limite d’approbation',
    CONTENT:
      'La date avant laquelle ce document doit être signé. Passé cette date, il ne peut plus l’être.<br/><br/>Si vous voyez « N/A », il n’y a pas de date limite.',
  },
  DOCUMENT_ARCHIVE: {
    TITLE: 'Date d’archivage du document',
    CONTENT:
      'Si une date est indiquée, ce document a été archivé ce jour-là.<br/><br/>Si vous voyez « N/A », il n’a pas été archivé.',
  },
  DOCUMENT_GUID: {
    TITLE: 'N° de suivi',
    CONTENT:
      'Chaque document sécurisé a un identifiant unique (N° de suivi ou GUID). Cliquez dessus pour copier les informations destinées à l’assistance.',
  },
};
