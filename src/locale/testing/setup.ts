// Vitest setup file: every logic and page test starts with the English texts.
import { useEnglish } from './useEnglish';

useEnglish();
