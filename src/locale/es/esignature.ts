import type { esignature as english } from '../en/esignature';
import type { Translated } from '../Locale';

export const esignature: Translated<typeof english> = {
  EsignatureKeywords: [
    'firma',
    'firmas',
    'firma electrónica',
    'firmas electrónicas',
    'firma electrónica',
    'firmas electrónicas',
    'firma digital',
    'firmas digitales',
    'aprobación',
    'reconocer',
    'reconocimiento',
    'confirmación',
    'consentimiento',
    'aprobación',
    'visto bueno',
    'luz verde',
    'sello',
    'marca',
    'autógrafo',
    'aceptación',
    'autorización',
  ],
};
