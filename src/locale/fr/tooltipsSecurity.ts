/*
 * Supplies the French wording for tooltips about message protection: freezes, expiry,
 * self-destruction, password or PIN prompts, tracking and e-signature limits. It is pure data with
 * no logic, so a caller picks a text by walking the nested keys: first the context (guest compose,
 * compose or read), then the option, then the state, with titles and bodies held as sibling
 * entries. The same option is worded per context: compose texts tell the sender what recipients
 * can do and often how to switch the option on, while read texts describe the setting for someone
 * opening the message. Both imports are type-only, so no English text is loaded from here at run
 * time.
 */
import type { tooltipsSecurity as english } from '../en/tooltipsSecurity';
import type { Translated } from '../Locale';

/**
 * The annotation makes the compiler check this object against a type derived from the English
 * table, so keys must be changed with that table in mind. State keys differ between options:
 * compose MESSAGE_EXPIRY has DISABLE_BODY where CONFIDENTIAL has SECURE_EMAIL_OFF_BODY, so one
 * suffix can't be assumed everywhere. Many bodies carry HTML such as <br/> and <strong>, which
 * shows as literal tags if rendered as plain text. Keep {1}, {2} and {3} in the compose reminder
 * text: with 2, 3 and 10 it announces a start after 2 days, then every 3 days, for at most 10. The
 * curly ’ doesn't end a single-quoted string; a straight one would need escaping.
 */
export const tooltipsSecurity: Translated<typeof english> = {
  TRACKLEAF:
    'Les détails du message montrent ce que devient votre message et vous permettent de choisir sa protection.',
  MESSAGE_DETAIL: 'Envoyez les informations confidentielles dans un message sécurisé, jamais dans un e-mail simple.',
  SECURITY_OPTIONS: {
    TITLE: {
      REPLY_FREEZE: 'Blocage des réponses ;',
      REPLYALL_FREEZE: 'Blocage des réponses à tous ;',
      FORWARD_FREEZE: 'Blocage des transferts ;',
      MESSAGE_FREEZE: 'Blocage du message ;',
      MESSAGE_EXPIRY: 'Expiration du message',
      SELF_DESTRUCT: 'Autodestruction',
      RECALL_ENABLE: 'Retrait du message',
      CONFIDENTIAL: 'Confidentiel',
      FYEO: 'For Your Eyes Only (FYEO)',
      TRACKING: 'Suivi en temps réel',
      SHARED_TRACKING: 'Partage du suivi',
      SHARE_TRACKING: 'Partage du suivi',
    },
  },
  BASIC_OPTIONS: {
    TRACKING: 'Le suivi en temps réel n’est pas disponible pour les e-mails simples.',
    SHARED_TRACKING: 'Le partage du suivi n’est pas disponible pour les e-mails simples.',
  },
  BASIC_WARNING: {
    TOOLTIP: {
      TITLE: 'Conseils pour les e-mails simples',
      CONTENT:
        '<p>Vérifiez l’adresse e-mail de l’expéditeur, pas seulement son nom.</p><p>N’ouvrez ni lien ni fichier que vous n’attendiez pas.</p><p>Soyez prudent si un e-mail vous demande d’« agir immédiatement », de payer ou de saisir un mot de passe.</p>',
    },
    WARNING: 'Ceci est un e-mail simple. Il peut cacher une usurpation d’identité ou un rançongiciel.',
  },
  GUEST_COMPOSE_OPTIONS: {
    REPLY_FREEZE: {
      ON_TITLE: 'Blocage des réponses activé',
      ON_BODY: 'Les destinataires ne peuvent pas répondre à ce message.',
      OFF_TITLE: 'Restriction du groupe d’utilisateurs',
      OFF_BODY:
        'Votre groupe d’utilisateurs n’a pas accès à cette fonctionnalité.<br/><br/>Le blocage des réponses empêche les destinataires de répondre à un message.<br/><br/>Pour l’utiliser, contactez votre administrateur.',
    },
    REPLYALL_FREEZE: {
      ON_TITLE: 'Blocage des réponses à tous activé',
      ON_BODY: 'Les destinataires ne peuvent pas répondre à tous.',
      OFF_TITLE: 'Restriction du groupe d’utilisateurs',
      OFF_BODY:
        'Votre groupe d’utilisateurs n’a pas accès à cette fonctionnalité.<br/><br/>Le blocage des réponses à tous empêche les destinataires de répondre à tous.<br/><br/>Pour l’utiliser, contactez votre administrateur.',
    },
    FORWARD_FREEZE: {
      ON_TITLE: 'Blocage des transferts activé',
      ON_BODY: 'Les destinataires ne peuvent pas transférer ce message.',
      OFF_TITLE: 'Restriction du groupe d’utilisateurs',
      OFF_BODY:
        'Votre groupe d’utilisateurs n’a pas accès à cette fonctionnalité.<br/><br/>Le blocage des transferts empêche les destinataires de transférer un message.<br/><br/>Pour l’utiliser, contactez votre administrateur.',
    },
    MESSAGE_FREEZE: {
      ON_TITLE: 'Blocage du message activé',
      ON_BODY: 'Les destinataires ne peuvent ni répondre à ce message ni le transférer.',
      OFF_TITLE: 'Restriction du groupe d’utilisateurs',
      OFF_BODY:
        'Votre groupe d’utilisateurs n’a pas accès à cette fonctionnalité.<br/><br/>Le blocage du message empêche les destinataires d’y répondre et de le transférer.<br/><br/>Pour l’utiliser, contactez votre administrateur.',
    },
    MESSAGE_EXPIRY: {
      ON_TITLE: 'Expiration du message activée',
      ON_BODY: 'Les destinataires ne peuvent plus ouvrir ce message après la date indiquée.',
      OFF_TITLE: 'Restriction du groupe d’utilisateurs',
      OFF_BODY:
        'Votre groupe d’utilisateurs n’a pas accès à cette fonctionnalité.<br/><br/>L’expiration du message fixe la date après laquelle les destinataires ne peuvent plus l’ouvrir.<br/><br/>Pour l’utiliser, contactez votre administrateur.',
    },
    SELF_DESTRUCT: {
      ON_TITLE: 'Autodestruction activée',
      ON_BODY: 'Chaque destinataire ne peut ouvrir ce message qu’une seule fois.',
      OFF_TITLE: 'Restriction du groupe d’utilisateurs',
      OFF_BODY:
        'Votre groupe d’utilisateurs n’a pas accès à cette fonctionnalité.<br/><br/>Avec l’autodestruction, chaque destinataire ne peut ouvrir un message qu’une seule fois.<br/><br/>Pour l’utiliser, contactez votre administrateur.',
    },
    CONFIDENTIAL: {
      ON_TITLE: 'Restriction du groupe d’utilisateurs',
      ON_BODY:
        'Votre groupe d’utilisateurs n’a pas accès à cette fonctionnalité.<br/><br/>Les destinataires saisissent le mot de passe de leur compte chaque fois qu’ils ouvrent ce message.<br/><br/>Pour utiliser l’option « Confidentiel », contactez votre administrateur.',
      OFF_TITLE: 'Restriction du groupe d’utilisateurs',
      OFF_BODY:
        'Votre groupe d’utilisateurs n’a pas accès à cette fonctionnalité.<br/><br/>Avec l’option « Confidentiel », les destinataires saisissent le mot de passe de leur compte chaque fois qu’ils ouvrent un message.<br/><br/>Pour l’utiliser, contactez votre administrateur.',
    },
    FYEO: {
      ON_TITLE: 'Restriction du groupe d’utilisateurs',
      ON_BODY:
        'Votre groupe d’utilisateurs n’a pas accès à cette fonctionnalité.<br/><br/>Les destinataires ont besoin du code PIN défini par l’expéditeur pour ouvrir ce message.<br/><br/>Pour utiliser FYEO, contactez votre administrateur.',
      OFF_TITLE: 'Restriction du groupe d’utilisateurs',
      OFF_BODY:
        'Votre groupe d’utilisateurs n’a pas accès à cette fonctionnalité.<br/><br/>FYEO (For Your Eyes Only) protège un message par un code PIN que vous communiquez à ses destinataires.<br/><br/>Pour l’utiliser, contactez votre administrateur.',
    },
    TRACKING: {
      ON_TITLE: 'Restriction du groupe d’utilisateurs',
      ON_BODY:
        'Votre groupe d’utilisateurs ne peut pas modifier ce paramètre.<br/><br/>Vous voyez qui a ouvert, transféré, imprimé ou supprimé ce message, qui y a répondu, et quand.<br/><br/>Pour modifier le suivi en temps réel, contactez votre administrateur.',
      OFF_TITLE: 'Suivi en temps réel désactivé',
      OFF_BODY: 'Vous ne voyez pas ce que devient ce message après son envoi.',
      DISABLED_TITLE: 'Restriction du groupe d’utilisateurs',
      DISABLED_BODY:
        'Votre groupe d’utilisateurs ne peut pas modifier ce paramètre.<br/><br/>Le suivi en temps réel montre qui a ouvert, transféré, imprimé ou supprimé un message, qui y a répondu, et quand.<br/><br/>Pour l’utiliser, contactez votre administrateur.',
    },
    SHARED_TRACKING: {
      ON_TITLE: 'Restriction du groupe d’utilisateurs',
      ON_BODY:
        'Votre groupe d’utilisateurs ne peut pas modifier ce paramètre.<br/><br/>Les destinataires voient eux aussi le suivi de ce message.<br/><br/>Pour modifier le partage du suivi, contactez votre administrateur.',
      OFF_TITLE: 'Partage du suivi désactivé',
      OFF_BODY: 'Seul l’expéditeur voit le suivi de ce message.',
      DISABLED_TITLE: 'Restriction du groupe d’utilisateurs',
      DISABLED_BODY:
        'Votre groupe d’utilisateurs ne peut pas modifier ce paramètre.<br/><br/>Avec le partage du suivi, les destinataires voient eux aussi le suivi.<br/><br/>Pour l’utiliser, contactez votre administrateur.',
    },
    CAMPAIGN_TRACKING: {
      ON_TITLE: 'Suivi en temps réel activé',
      ON_BODY:
        'Vous voyez qui a ouvert, transféré, imprimé ou supprimé les messages de cette campagne, qui y a répondu, et quand.',
      OFF_TITLE: 'Suivi en temps réel désactivé',
      OFF_BODY: 'Vous ne voyez pas ce que deviennent les messages de cette campagne après leur envoi.',
    },
    CAMPAIGN_SHARED_TRACKING: {
      ON_TITLE: 'Partage du suivi activé',
      ON_BODY: 'Les destinataires voient eux aussi le suivi de leur message.',
      OFF_TITLE: 'Partage du suivi désactivé',
      OFF_BODY: 'Vous seul voyez le suivi de cette campagne.',
    },
    ESIGNATURE_DEADLINE: {
      ON_TITLE: 'Restriction du groupe d’utilisateurs',
      ON_BODY:
        'Votre groupe d’utilisateurs ne peut pas modifier ce paramètre.<br/><br/>La date limite est la date avant laquelle vos documents doivent être signés.<br/><br/>Pour la modifier, contactez votre administrateur.',
      OFF_TITLE: 'Restriction du groupe d’utilisateurs',
      OFF_BODY:
        'Votre groupe d’utilisateurs n’a pas accès à cette fonctionnalité.<br/><br/>La date limite est la date avant laquelle vos documents doivent être signés.<br/><br/>Pour en définir une, contactez votre administrateur.',
      SECURE_EMAIL_OFF_TITLE: 'Restriction du groupe d’utilisateurs',
      SECURE_EMAIL_OFF_BODY:
        'Votre groupe d’utilisateurs n’a pas accès à cette fonctionnalité.<br/><br/>La date limite est la date avant laquelle vos documents doivent être signés.<br/><br/>Pour en définir une, contactez votre administrateur.',
    },
    ESIGNATURE_REMINDER: {
      ON_TITLE: 'Restriction du groupe d’utilisateurs',
      ON_BODY:
        'Votre groupe d’utilisateurs ne peut pas modifier ce paramètre.<br/><br/>Les rappels signalent par e-mail aux destinataires que des documents attendent leur signature.<br/><br/>Pour les modifier, contactez votre administrateur.',
      OFF_TITLE: 'Restriction du groupe d’utilisateurs',
      OFF_BODY:
        'Votre groupe d’utilisateurs n’a pas accès à cette fonctionnalité.<br/><br/>Les rappels signalent par e-mail aux destinataires que des documents attendent leur signature.<br/><br/>Pour les utiliser, contactez votre administrateur.',
      SECURE_EMAIL_OFF_TITLE: 'Restriction du groupe d’utilisateurs',
      SECURE_EMAIL_OFF_BODY:
        'Votre groupe d’utilisateurs n’a pas accès à cette fonctionnalité.<br/><br/>Les rappels signalent par e-mail aux destinataires que des documents attendent leur signature.<br/><br/>Pour les utiliser, contactez votre administrateur.',
    },
  },
  COMPOSE_OPTIONS: {
    REPLY_FREEZE: {
      ON_TITLE: 'Blocage des réponses activé',
      ON_BODY: 'Les destinataires ne peuvent pas répondre à ce message.',
      OFF_TITLE: 'Blocage des réponses désactivé',
      OFF_BODY:
        'Les destinataires peuvent répondre à ce message. Activez <strong>Blocage des réponses</strong> pour les en empêcher.',
      SECURE_EMAIL_OFF_TITLE: 'Blocage des réponses désactivé',
      SECURE_EMAIL_OFF_BODY:
        'Le blocage des réponses empêche les destinataires de répondre à un message.<br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    REPLYALL_FREEZE: {
      ON_TITLE: 'Blocage des réponses à tous activé',
      ON_BODY: 'Les destinataires ne peuvent pas répondre à tous.',
      OFF_TITLE: 'Blocage des réponses à tous désactivé',
      OFF_BODY:
        'Les destinataires peuvent répondre à tous. Activez <strong>Blocage des réponses à tous</strong> pour les en empêcher.',
    },
    FORWARD_FREEZE: {
      ON_TITLE: 'Blocage des transferts activé',
      ON_BODY: 'Les destinataires ne peuvent pas transférer ce message.',
      OFF_TITLE: 'Blocage des transferts désactivé',
      OFF_BODY:
        'Les destinataires peuvent transférer ce message. Activez <strong>Blocage des transferts</strong> pour les en empêcher.',
      SECURE_EMAIL_OFF_TITLE: 'Blocage des transferts désactivé',
      SECURE_EMAIL_OFF_BODY:
        'Le blocage des transferts empêche les destinataires de transférer un message.<br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    MESSAGE_FREEZE: {
      ON_TITLE: 'Blocage du message activé',
      ON_BODY: 'Les destinataires ne peuvent ni répondre à ce message ni le transférer.',
      OFF_TITLE: 'Blocage du message désactivé',
      OFF_BODY:
        'Les destinataires peuvent répondre à ce message et le transférer. Activez <strong>Blocage du message</strong> pour les en empêcher.',
      DISABLE_TITLE: 'Blocage du message désactivé',
      DISABLE_BODY: 'Le blocage du message est désactivé.',
    },
    MESSAGE_EXPIRY: {
      ON_TITLE: 'Expiration du message activée',
      ON_BODY: 'Les destinataires ne peuvent plus ouvrir ce message après la date indiquée.',
      OFF_TITLE: 'Expiration du message désactivée',
      OFF_BODY:
        'Les destinataires peuvent ouvrir ce message sans limite de temps. Activez <strong>Expiration du message</strong> pour fixer une date limite.',
      DISABLE_TITLE: 'Expiration du message désactivée',
      DISABLE_BODY:
        'L’expiration du message fixe la date après laquelle les destinataires ne peuvent plus l’ouvrir.<br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    SELF_DESTRUCT: {
      ON_TITLE: 'Autodestruction activée',
      ON_BODY: 'Chaque destinataire ne peut ouvrir ce message qu’une seule fois.',
      OFF_TITLE: 'Autodestruction désactivée',
      OFF_BODY:
        'Les destinataires peuvent ouvrir ce message autant de fois qu’ils le souhaitent. Activez <strong>Autodestruction</strong> pour qu’ils ne puissent l’ouvrir qu’une fois.',
      DISABLE_TITLE: 'Autodestruction désactivée',
      DISABLE_BODY:
        'Avec l’autodestruction, chaque destinataire ne peut ouvrir un message qu’une seule fois.<br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    CONFIDENTIAL: {
      ON_TITLE: 'Confidentiel activé',
      ON_BODY: 'Les destinataires saisissent le mot de passe de leur compte chaque fois qu’ils ouvrent ce message.',
      OFF_TITLE: 'Confidentiel désactivé',
      OFF_BODY:
        'Les destinataires peuvent ouvrir ce message sans ressaisir leur mot de passe. Activez <strong>Confidentiel</strong> pour le demander à chaque fois.',
      SECURE_EMAIL_OFF_TITLE: 'Confidentiel désactivé',
      SECURE_EMAIL_OFF_BODY:
        'Avec l’option « Confidentiel », les destinataires saisissent le mot de passe de leur compte chaque fois qu’ils ouvrent un message.<br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    FYEO: {
      ON_TITLE: 'FYEO activé',
      ON_BODY:
        'Les destinataires ont besoin du code PIN défini par l’expéditeur pour ouvrir ce message.<br/>Protections supplémentaires :<br>> Les fichiers et les documents ne peuvent pas être partagés<br>> Les fichiers et les documents ne peuvent pas être téléchargés<br>> Les fichiers et les documents ne peuvent pas être imprimés<br>> Le code PIN est redemandé avant la signature<br/> <br/>Le code PIN n’est pas envoyé avec le message.',
      OFF_TITLE: 'FYEO désactivé',
      OFF_BODY:
        'Les destinataires peuvent ouvrir ce message sans code PIN. Activez <strong>FYEO</strong> pour en exiger un.',
      SECURE_EMAIL_OFF_TITLE: 'FYEO désactivé',
      SECURE_EMAIL_OFF_BODY:
        'FYEO (For Your Eyes Only) protège un message par un code PIN que vous communiquez à ses destinataires.<br/>Protections supplémentaires :<br>> Le message ne peut pas être transféré<br>> Les fichiers et les documents ne peuvent pas être partagés<br>> Les fichiers et les documents ne peuvent pas être téléchargés<br>> Les fichiers et les documents ne peuvent pas être imprimés<br>> Le code PIN est redemandé avant la signature<br/><br/>Pour activer FYEO, contactez votre administrateur.',
    },
    TRACKING: {
      ON_TITLE: 'Suivi en temps réel activé',
      ON_BODY: 'Vous voyez qui a ouvert, transféré, imprimé ou supprimé ce message, qui y a répondu, et quand.',
      OFF_TITLE: 'Suivi en temps réel désactivé',
      OFF_BODY:
        'Vous ne voyez pas ce que devient ce message après son envoi. Activez <strong>Suivi en temps réel</strong> pour le suivre.',
      SECURE_EMAIL_OFF_TITLE: 'Suivi en temps réel désactivé',
      SECURE_EMAIL_OFF_BODY:
        'Le suivi en temps réel montre qui a ouvert, transféré, imprimé ou supprimé un message, qui y a répondu, et quand.<br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    SHARED_TRACKING: {
      ON_TITLE: 'Partage du suivi activé',
      ON_BODY: 'Les destinataires voient eux aussi le suivi de ce message.',
      OFF_TITLE: 'Partage du suivi désactivé',
      OFF_BODY:
        'Vous seul voyez le suivi de ce message. Activez <strong>Partage du suivi</strong> pour le montrer aux destinataires.',
      SECURE_EMAIL_OFF_TITLE: 'Partage du suivi désactivé',
      SECURE_EMAIL_OFF_BODY:
        'Avec le partage du suivi, les destinataires voient eux aussi le suivi.<br/><br/>Pour l’activer, contactez votre administrateur.',
      TRACKING_OFF_BODY: 'Indisponible lorsque le suivi en temps réel est désactivé.',
    },
    CAMPAIGN_TRACKING: {
      ON_TITLE: 'Suivi en temps réel activé',
      ON_BODY:
        'Vous voyez qui a ouvert, transféré, imprimé ou supprimé les messages de cette campagne, qui y a répondu, et quand.',
      OFF_TITLE: 'Suivi en temps réel désactivé',
      OFF_BODY: 'Vous ne voyez pas ce que deviennent les messages de cette campagne après leur envoi.',
    },
    CAMPAIGN_SHARED_TRACKING: {
      ON_TITLE: 'Partage du suivi activé',
      ON_BODY: 'Les destinataires voient eux aussi le suivi de leur message.',
      OFF_TITLE: 'Partage du suivi désactivé',
      OFF_BODY: 'Vous seul voyez le suivi de cette campagne.',
    },
    ESIGNATURE_DEADLINE: {
      ON_TITLE: 'Date limite activée',
      ON_BODY: 'Vos documents doivent être signés avant la date indiquée.',
      OFF_TITLE: 'Date limite désactivée',
      OFF_BODY: 'Vos documents peuvent être signés à tout moment. Activez <b>Date limite</b> pour fixer une échéance.',
      SECURE_EMAIL_OFF_TITLE: 'Date limite désactivée',
      SECURE_EMAIL_OFF_BODY:
        'La date limite est la date avant laquelle vos documents doivent être signés.<br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    ESIGNATURE_REMINDER: {
      ON_TITLE: 'Rappels activés',
      ON_BODY:
        'Les destinataires du champ « À » reçoivent automatiquement un rappel par e-mail lorsque des documents attendent leur signature. <br/><br/>Les rappels commencent après {1} jours, puis sont envoyés tous les {2} jours pendant {3} jours au maximum.',
      OFF_TITLE: 'Rappels désactivés',
      OFF_BODY: 'Les destinataires ne reçoivent aucun rappel lorsque des documents attendent leur signature.',
      SECURE_EMAIL_OFF_TITLE: 'Rappels désactivés',
      SECURE_EMAIL_OFF_BODY:
        'Les rappels signalent par e-mail aux destinataires que des documents attendent leur signature.<br/><br/>Pour les activer, contactez votre administrateur.',
    },
  },
  READ_OPTIONS: {
    REPLY_FREEZE: {
      ON_TITLE: 'Blocage des réponses activé',
      ON_BODY: 'Vous ne pouvez pas répondre à ce message.',
      OFF_TITLE: 'Blocage des réponses désactivé',
      OFF_BODY: 'Vous pouvez répondre à ce message.',
      SECURE_EMAIL_OFF_TITLE: 'Blocage des réponses désactivé',
      SECURE_EMAIL_OFF_BODY:
        'Le blocage des réponses empêche les destinataires de répondre à un message.<br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    REPLYALL_FREEZE: {
      ON_TITLE: 'Blocage des réponses à tous activé',
      ON_BODY: 'Vous ne pouvez pas répondre à tous.',
      OFF_TITLE: 'Blocage des réponses à tous désactivé',
      OFF_BODY: 'Vous pouvez utiliser « Répondre à tous » pour ce message.',
    },
    FORWARD_FREEZE: {
      ON_TITLE: 'Blocage des transferts activé',
      ON_BODY: 'Vous ne pouvez pas transférer ce message.',
      OFF_TITLE: 'Blocage des transferts désactivé',
      OFF_BODY: 'Vous pouvez transférer ce message.',
      SECURE_EMAIL_OFF_TITLE: 'Blocage des transferts désactivé',
      SECURE_EMAIL_OFF_BODY:
        'Le blocage des transferts empêche les destinataires de transférer un message.<br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    MESSAGE_FREEZE: {
      ON_TITLE: 'Blocage du message activé',
      ON_BODY: 'Vous ne pouvez ni répondre à ce message ni le transférer.',
      OFF_TITLE: 'Blocage du message désactivé',
      OFF_BODY: 'Vous pouvez répondre à ce message et le transférer.',
      DISABLE_TITLE: 'Blocage du message désactivé',
      DISABLE_BODY: 'Le blocage du message est désactivé.',
    },
    MESSAGE_EXPIRY: {
      ON_TITLE: 'Expiration du message activée',
      ON_BODY:
        'L’expéditeur a fixé une date d’expiration pour ce message.<br/><br/>Après cette date, lui seul peut l’ouvrir.',
      OFF_TITLE: 'Expiration du message désactivée',
      OFF_BODY:
        'L’expéditeur n’a pas fixé de date d’expiration pour ce message.<br/><br/>L’expiration du message fixe la date après laquelle les destinataires ne peuvent plus l’ouvrir.',
      DISABLE_TITLE: 'Expiration du message désactivée',
      DISABLE_BODY:
        'L’expiration du message fixe la date après laquelle les destinataires ne peuvent plus l’ouvrir.<br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    SELF_DESTRUCT: {
      ON_TITLE: 'Autodestruction activée',
      ON_BODY:
        'L’expéditeur a activé l’autodestruction de ce message.<br/><br/>Vous ne pouvez l’ouvrir qu’une seule fois.',
      OFF_TITLE: 'Autodestruction désactivée',
      OFF_BODY:
        'L’expéditeur n’a pas activé l’autodestruction de ce message.<br/><br/>Avec l’autodestruction, chaque destinataire ne peut ouvrir un message qu’une seule fois.',
      SECURE_EMAIL_OFF_TITLE: 'Autodestruction désactivée',
      SECURE_EMAIL_OFF_BODY:
        'Avec l’autodestruction, chaque destinataire ne peut ouvrir un message qu’une seule fois.<br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    CONFIDENTIAL: {
      ON_TITLE: 'Confidentiel activé',
      ON_BODY: 'Vous devez saisir le mot de passe de votre compte chaque fois que vous ouvrez ce message.',
      OFF_TITLE: 'Confidentiel désactivé',
      OFF_BODY: 'Vous n’avez pas à ressaisir votre mot de passe pour ouvrir ce message.',
      SECURE_EMAIL_OFF_TITLE: 'Confidentiel désactivé',
      SECURE_EMAIL_OFF_BODY:
        'Avec l’option « Confidentiel », les destinataires saisissent le mot de passe de leur compte chaque fois qu’ils ouvrent un message.<br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    FYEO: {
      ON_TITLE: 'FYEO activé',
      ON_BODY:
        'Les destinataires ont besoin du code PIN défini par l’expéditeur pour ouvrir ce message.<br/>Protections supplémentaires :<br>> Les fichiers et les documents ne peuvent pas être partagés<br>> Les fichiers et les documents ne peuvent pas être téléchargés<br>> Les fichiers et les documents ne peuvent pas être imprimés<br>> Le code PIN est redemandé avant la signature<br/> <br/>Le code PIN n’est pas envoyé avec le message.',
      OFF_TITLE: 'FYEO désactivé',
      OFF_BODY:
        'FYEO (For Your Eyes Only) protège un message par un code PIN que vous communiquez à ses destinataires.<br/>Protections supplémentaires :<br>> Le message ne peut pas être transféré<br>> Les fichiers et les documents ne peuvent pas être partagés<br>> Les fichiers et les documents ne peuvent pas être téléchargés<br>> Les fichiers et les documents ne peuvent pas être imprimés<br>> Le code PIN est redemandé avant la signature<br/><br/>Pour activer FYEO, contactez votre administrateur.',
      SECURE_EMAIL_OFF_TITLE: 'FYEO désactivé',
      SECURE_EMAIL_OFF_BODY:
        'FYEO (For Your Eyes Only) protège un message par un code PIN que vous communiquez à ses destinataires.<br/>Protections supplémentaires :<br>> Le message ne peut pas être transféré<br>> Les fichiers et les documents ne peuvent pas être partagés<br>> Les fichiers et les documents ne peuvent pas être téléchargés<br>> Les fichiers et les documents ne peuvent pas être imprimés<br>> Le code PIN est redemandé avant la signature<br/><br/>Pour activer FYEO, contactez votre administrateur.',
    },
    TRACKING: {
      ON_TITLE: 'Suivi en temps réel activé',
      ON_BODY: 'L’expéditeur voit qui a ouvert, transféré, imprimé ou supprimé ce message, qui y a répondu, et quand.',
      OFF_TITLE: 'Suivi en temps réel désactivé',
      OFF_BODY: 'Personne ne voit ce que devient ce message.',
      SECURE_EMAIL_OFF_TITLE: 'Suivi en temps réel désactivé',
      SECURE_EMAIL_OFF_BODY:
        'Le suivi en temps réel permet à l’expéditeur d’un message de voir qui l’a lu et ce que chacun en a fait. <br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    SHARED_TRACKING: {
      ON_TITLE: 'Partage du suivi activé',
      ON_BODY: 'Tous les destinataires de ce message peuvent voir son suivi.',
      OFF_TITLE: 'Partage du suivi désactivé',
      OFF_BODY: 'Seul l’expéditeur peut voir le suivi de ce message.',
      SECURE_EMAIL_OFF_TITLE: 'Partage du suivi désactivé',
      SECURE_EMAIL_OFF_BODY:
        'Avec le partage du suivi, l’expéditeur décide si tous les destinataires peuvent voir qui a lu le message et ce que chacun en a fait. <br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    CAMPAIGN_TRACKING: {
      ON_TITLE: 'Suivi en temps réel activé',
      ON_BODY:
        'L’expéditeur voit qui a ouvert, transféré, imprimé ou supprimé les messages de cette campagne, qui y a répondu, et quand.',
      OFF_TITLE: 'Suivi en temps réel désactivé',
      OFF_BODY: 'Personne ne voit ce que deviennent les messages de cette campagne.',
    },
    CAMPAIGN_SHARED_TRACKING: {
      ON_TITLE: 'Partage du suivi activé',
      ON_BODY: 'Les destinataires voient eux aussi le suivi de leur message.',
      OFF_TITLE: 'Partage du suivi désactivé',
      OFF_BODY: 'Seul l’expéditeur peut voir le suivi de cette campagne.',
    },
    ESIGNATURE_DEADLINE: {
      ON_TITLE: 'Date limite activée',
      ON_BODY:
        'L’expéditeur a fixé une date limite pour les documents de ce message.<br/><br/>Après cette date, ils ne peuvent plus être signés.',
      OFF_TITLE: 'Date limite désactivée',
      OFF_BODY:
        'L’expéditeur n’a pas fixé de date limite pour les documents de ce message.<br/><br/>La date limite est la date avant laquelle vos documents doivent être signés.',
      SECURE_EMAIL_OFF_TITLE: 'Date limite désactivée',
      SECURE_EMAIL_OFF_BODY:
        'La date limite est la date avant laquelle vos documents doivent être signés.<br/><br/>Pour l’activer, contactez votre administrateur.',
    },
    ESIGNATURE_REMINDER: {
      ON_TITLE: 'Rappels activés',
      ON_BODY:
        'L’expéditeur a activé les rappels pour ce message.<br/><br/>Les rappels signalent par e-mail aux destinataires que des documents attendent leur signature.',
      OFF_TITLE: 'Rappels désactivés',
      OFF_BODY:
        'L’expéditeur n’a pas activé les rappels pour ce message.<br/><br/>Les rappels signalent par e-mail aux destinataires que des documents attendent leur signature.',
      SECURE_EMAIL_OFF_TITLE: 'Rappels désactivés',
      SECURE_EMAIL_OFF_BODY:
        'Les rappels signalent par e-mail aux destinataires que des documents attendent leur signature.<br/><br/>Pour les activer, contactez votre administrateur.',
    },
  },
  SECURE_MESSAGE_TOGGLE: {
    COMPOSE: {
      MESSAGE: 'La sécurité de ce message ne peut pas être désactivée.',
      OUTLOOK_SECURE: 'Cliquez pour envoyer ce message comme e-mail simple.',
      OUTLOOK_UNSECURE: 'Cliquez pour sécuriser ce message.',
      GOOGLE_SECURE: 'Cliquez pour envoyer ce message comme e-mail simple.',
      GOOGLE_UNSECURE: 'Cliquez pour sécuriser ce message.',
    },
    READ: {
      SECURE: 'La sécurité de ce message ne peut pas être désactivée.',
      UNSECURE: 'Ce message n’est pas sécurisé.',
    },
  },
  SECURE_CAMPAIGN_TOGGLE: {
    COMPOSE: { CAMPAIGN: 'La sécurité de cette campagne ne peut pas être désactivée.' },
    READ: { SECURE: 'La sécurité de cette campagne ne peut pas être désactivée.' },
  },
};
