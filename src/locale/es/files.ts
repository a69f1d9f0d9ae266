import type { files as english } from '../en/files';
import type { Translated } from '../Locale';

export const files: Translated<typeof english> = {
  AttachmentKeywords: [
    'adjunto archivo',
    'archivos adjuntos',
    'adjunto',
    'adjuntar',
    'archivo seguro',
    'archivos seguros',
  ],
};
