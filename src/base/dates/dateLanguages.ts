import de from 'dayjs/locale/de';
import es from 'dayjs/locale/es';
import fr from 'dayjs/locale/fr';
import ja from 'dayjs/locale/ja';
import nl from 'dayjs/locale/nl';
import zh from 'dayjs/locale/zh-cn';

/** What the date library knows of each language but English, by the codes of our own texts. */
export const dateLanguages: Readonly<Record<string, { name: string }>> = { de, es, fr, ja, nl, zh };
