import { devicePlatform } from './plugins';

const defaultFontSize = 14;

/** Android multiplies every font size by the system's font scale. Corrects the root's size by the same factor. */
export function doAndroidFontSizeFix(): void {
  if (devicePlatform() !== 'android') return;
  const probe = document.createElement('div');
  probe.textContent = '1234';
  Object.assign(probe.style, { opacity: '0', fontSize: `${defaultFontSize}px` });
  document.body.append(probe);
  const measured = Number.parseFloat(getComputedStyle(probe).fontSize);
  probe.remove();
  document.documentElement.style.setProperty('--text-correction', `${defaultFontSize / measured}`);
}
