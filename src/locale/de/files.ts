import type { files as english } from '../en/files';
import type { Translated } from '../Locale';

export const files: Translated<typeof english> = {
  AttachmentKeywords: ['Anhang', 'Anhänge', 'angehängt', 'anhängen', 'sichere Datei', 'sichere Dateien'],
};
