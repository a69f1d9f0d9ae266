import { texts } from '../en/index';
import { putTexts } from '../Locale';

/** Test helper: sets the English texts without loading a script. */
export const useEnglish = (): void => putTexts(texts);

useEnglish();
