import { App } from '#app/App';

/** Opens an address outside the application: in the system browser from the phone or desktop app, else in a new tab. */
export function openOutside(address: string): Window | null {
  const isApp = App.platform === 'mobile' || App.mode === 'electron';
  return isApp
    ? window.open(address, '_system', 'location=yes')
    : window.open(address, '_blank', 'noopener,noreferrer');
}
