import type { Texts, Translated } from '../Locale';
import { dashboard } from './dashboard';
import { esignature } from './esignature';
import { files } from './files';
import { lists } from './lists';
import { messages } from './messages';
import { settings } from './settings';
import { sheet } from './sheet';
import { shell } from './shell';
import { signIn } from './signIn';
import { tooltipsSecurity } from './tooltipsSecurity';
import { tooltipsTracking } from './tooltipsTracking';

/** The Spanish texts. Missing keys fall back to English. */
export const texts: Translated<Texts> = {
  ...signIn,
  ...dashboard,
  ...sheet,
  ...lists,
  ...esignature,
  ...files,
  ...settings,
  ...messages,
  ...shell,
  Trackleaf: { ...sheet.Trackleaf, Tooltips: { ...tooltipsSecurity, ...tooltipsTracking } },
};
