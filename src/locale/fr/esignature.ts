import type { esignature as english } from '../en/esignature';
import type { Translated } from '../Locale';

export const esignature: Translated<typeof english> = {
  EsignatureKeywords: [
    'signature',
    'signatures',
    'signature électronique',
    'signatures électroniques',
    'esignature',
    'esignatures',
    'signature numérique',
    'signatures numériques',
    'approbation',
    'accuser réception',
    'accusé de réception',
    'confirmation',
    'consentement',
    'endossement',
    "aller de l'avant",
    'lumière verte',
    'timbre',
    'marque',
    'autographe',
    'acceptation',
    'autorisation',
  ],
};
