import type { files as english } from '../en/files';
import type { Translated } from '../Locale';

export const files: Translated<typeof english> = {
  AttachmentKeywords: ['pièce-jointe', 'pièces jointes', 'joint', 'joindre', 'fichier sécurisé', 'fichiers sécurisés'],
};
