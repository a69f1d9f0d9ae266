import { texts } from './en';
import { putTexts } from './Locale';

/** Puts the English texts in place without loading a file, for tests: `import '../locale/useEnglish'`. */
export const useEnglish = (): void => putTexts(texts);

useEnglish();
