import type { esignature as english } from '../en/esignature';
import type { Translated } from '../Locale';

export const esignature: Translated<typeof english> = {
  EsignatureKeywords: [
    'Signatur',
    'Signaturen',
    'elektronische Signatur',
    'elektronische Signaturen',
    'elektronisch signieren',
    'signiert elektronisch',
    'digitale Signatur',
    'digitale Signaturen',
    'Genehmigung',
    'anerkennen',
    'Anerkennung',
    'Bestätigung',
    'Zustimmung',
    'Befürwortung',
    'Startschuss',
    'grünes Licht',
    'Stempel',
    'Zeichen',
    'Unterschrift',
    'Akzeptanz',
    'Bewilligung',
  ],
};
