import { texts } from '../en/index';
import { putTexts } from '../Locale';

/** Installs the English texts without loading a language file. `setup.ts` calls it before every test file. */
export const useEnglish = (): void => putTexts(texts);
