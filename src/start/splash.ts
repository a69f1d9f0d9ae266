import { deviceBridge } from '#app/platform/deviceBridge';
import { extension } from '#app/platform/extension';

const returnLink = '.SplashLink a + a';

/**
 * Enhances the splash screen's links, which also work without JavaScript: "Reload" keeps the route, and "Return to
 * login" is removed in the browser extension and clears the stored portal in the phone app.
 */
export function startSplash(): void {
  if (extension()) document.querySelector(returnLink)?.remove();
  // Delegated, because sign-in renders the same links.
  document.addEventListener('click', (event) => {
    const link = event.target instanceof Element && event.target.closest('.SplashLink a');
    if (!link) return;
    if (link.matches(returnLink)) {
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
