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

/** All texts of the application. The other languages have the same shape. */
export const texts = {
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
