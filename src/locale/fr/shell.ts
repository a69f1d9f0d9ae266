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
      TITLE: 'Ceci n’a pas été effectué, car votre session avait pris fin',
      ORDERS: {
        message: 'Votre message n’a pas été envoyé : %name%',
        documents: 'Vos documents n’ont pas été envoyés pour approbation : %name%',
        signature: 'Le document n’a pas été signé : %name%',
        decline: 'Le document n’a pas été refusé : %name%',
        campaign: 'La campagne n’a pas été lancée : %name%',
        recipients: 'Tous les destinataires n’ont pas été ajoutés à la campagne : %name%',
        upload: 'Le fichier n’a pas été chargé : %name%',
        settings: 'Vos paramètres n’ont pas été enregistrés.',
      },
    },
  },
};
