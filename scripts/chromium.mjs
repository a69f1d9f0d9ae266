import { findProgram, installPackages } from './programs.mjs';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
const macOS = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome';

/** Each new window would load two web pages for its address bar, which costs more than most tests do. */
const addressBarPages = ['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'WebUIOmniboxFullPopup', 'PreloadTopChromeWebUI'];

/** Playwright switches these off too, but Chromium reads only the last `--disable-features`. */
const unfitForAutomation = [
  'AimEnabled',
  'AvoidCorsURLLoaderRestartOnRedirect',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsFirstBalancedModeAutoEnable',
  'HttpsUpgrades',
  'LensOverlay',
  'MediaRouter',
  'NetworkTimeServiceQuerying',
  'OptimizationHints',
  'PaintHolding',
  'PreconnectToSearch',
  'SuppressFullscreenFromUnfocusedView',
  'ThirdPartyStoragePartitioning',
];

export const launchOptions = () => ({
  executablePath: findChromium(),
  args: [`--disable-features=${[...addressBarPages, ...unfitForAutomation]}`],
});

const find = () => process.env.CHROMIUM || findProgram(...names, macOS);

/** The path of an installed Chromium or Chrome. If there is none, installs Chromium when run as root with apt. */
export function findChromium() {
  if (!find()) installPackages(['chromium', 'fonts-liberation']);
  const found = find();
  if (found) return found;
  console.error('The tests need Chromium or Chrome: install one, or name its path in the variable CHROMIUM.');
  process.exit(1);
}
