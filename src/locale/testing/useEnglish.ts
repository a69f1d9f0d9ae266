import { texts } from '../en/index';
import { putTexts } from '../Locale';

/** Puts the English texts in place without loading a file, for tests: `import './useEnglish'`. */
export const useEnglish = (): void => putTexts(texts);

useEnglish();
