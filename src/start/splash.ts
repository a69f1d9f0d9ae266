import { deviceBridge } from '#app/platform/deviceBridge';
import { extension } from '#app/platform/extension';

const wayBack = '.SplashLink a + a';

/**
 * The screen that the page shows until the first other one takes its place. Its links work without any program, but
 * "Reload" would forget the route, a browser extension has only this page, and on a phone "Return to login" has to
 * forget the portal first.
 */
export function startSplash(): void {
  if (extension()) document.querySelector(wayBack)?.remove();
  // the sign-in shows such a screen too
  document.addEventListener('click', (event) => {
    const link = event.target instanceof Element && event.target.closest('.SplashLink a');
    if (!link) return;
    if (link.matches(wayBack)) {
      if (!deviceBridge()) return;
      localStorage.clear();
    }
    event.preventDefault();
    location.reload();
  });
}

export function sayOnSplash(text: string): void {
  const line = document.querySelector('#app-splash-screen .ajax-loader-text');
  if (line) line.textContent = text;
}
