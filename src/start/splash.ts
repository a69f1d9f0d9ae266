import { deviceBridge } from '../app/deviceBridge';

/**
 * The screen that the page shows until the first other one takes its place. Its links work without any program, but on
 * a phone "Return to login" has to forget the portal first.
 */
export function startSplash(): void {
  if (!deviceBridge()) return;
  document.querySelector<HTMLAnchorElement>('.SplashLink a:last-child')?.addEventListener('click', (event) => {
    event.preventDefault();
    localStorage.clear();
    location.reload();
  });
}

export function sayOnSplash(text: string): void {
  const line = document.querySelector('#app-splash-screen .ajax-loader-text');
  if (line) line.textContent = text;
}
