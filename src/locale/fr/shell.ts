import type { shell as english } from '../en/shell';
import type { Translated } from '../Locale';

export const shell: Translated<typeof english> = {
  Shell: {
    BACK: 'Retour',
    ACTION_BAR: {
      LABEL: 'Étiquette',
      GROUP_LIST: 'Grouper la liste',
      SEARCH: 'Rechercher...',
      CLEAR_SEARCH: 'Effacer la recherche',
    },
    MODULE_BAR: {
      NAME: 'Modules',
      ALL: 'Tous les modules',
      MENU: 'Menu',
      MORE: 'Autres modules',
      NEW: 'nouveaux',
    },
    POPUP_HINT: 'La touche Entrée mène ici depuis une ligne cochée.',
    SCANNING: 'En attente d’un code QR...',
  },
  UnfinishedWork: {
    SIGN_OUT: {
      TITLE: 'Tout n’est pas encore terminé',
      TEXT: 'Vos dernières modifications et les fichiers en cours de chargement risquent d’être perdus si vous vous déconnectez maintenant. Se déconnecter quand même ?',
    },
    LOST: {
      TITLE: 'Ceci n’a pas été effectué, car votre session avait pris fin ou la page avait été fermée',
      ORDERS: {
        message: 'Votre message n’a pas été envoyé : %name%',
        documents: 'Vos documents n’ont pas été envoyés pour approbation : %name%',
        signature: 'Le document n’a pas été signé : %name%',
        decline: 'Le document n’a pas été refusé : %name%',
        campaign: 'La campagne n’a pas été lancée : %name%',
        recipients: 'Tous les destinataires n’ont pas été ajoutés à la campagne : %name%',
        upload: 'Le fichier n’a pas été chargé : %name%',
        settings: 'Vos paramètres n’ont pas été enregistrés.',
        recall: 'Le message n’a pas été retiré : %name%',
        removal: 'Rien n’a été retiré ni supprimé : %name%',
        reminder: 'Le rappel n’a pas été envoyé : %name%',
        move: 'Tout n’a pas été déplacé ou étiqueté : %name%',
        trash: 'Ceci n’a pas été supprimé : %name%',
        restore: 'Ceci n’a pas été restauré : %name%',
        forever: 'Ceci n’a pas été supprimé : %name%',
      },
    },
    UNCONFIRMED: {
      TITLE: 'Pas encore de réponse',
      ASKING: 'La connexion est interrompue. Nous vérifierons dès son retour.',
      CHECK: 'Veuillez vérifier avant de réessayer.',
      ORDERS: {
        message: 'Votre message a peut-être été envoyé : %name%',
        documents: 'Vos documents ont peut-être été envoyés pour approbation : %name%',
        signature: 'Le document a peut-être été signé : %name%',
        decline: 'Le document a peut-être été refusé : %name%',
        campaign: 'La campagne a peut-être été lancée : %name%',
        recipients: 'Les destinataires ont peut-être été ajoutés à la campagne : %name%',
        upload: 'Le fichier a peut-être été chargé : %name%',
        settings: 'Vos paramètres ont peut-être été enregistrés.',
        recall: 'Le message a peut-être été retiré : %name%',
        removal: 'Ceci a peut-être été retiré ou supprimé : %name%',
        reminder: 'Le rappel a peut-être été envoyé : %name%',
        move: 'Ceci a peut-être été déplacé ou étiqueté : %name%',
        trash: 'Ceci a peut-être été supprimé : %name%',
        restore: 'Ceci a peut-être été restauré : %name%',
        forever: 'Ceci a peut-être été supprimé : %name%',
      },
    },
  },
};
