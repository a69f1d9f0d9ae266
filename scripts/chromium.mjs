import { findProgram, installPackages } from './programs.mjs';

/** The shell has no window and opens pages in half the time. */
const shell = 'chromium-headless-shell';
const names = [shell, 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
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

function install() {
  try {
    installPackages([shell, 'fonts-liberation']);
  } catch {
    // Not every distribution has the shell.
    installPackages(['chromium', 'fonts-liberation']);
  }
}

/** The path of an installed Chromium or Chrome. If there is none, installs one when run as root with apt. */
export function findChromium() {
  if (!find()) install();
  const found = find();
  if (found) return found;
  console.error('The tests need Chromium or Chrome: install one, or name its path in the variable CHROMIUM.');
  process.exit(1);
}
