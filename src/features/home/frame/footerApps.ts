export interface FooterPlatform {
  platform: string | undefined;
  isElectron: boolean;
  isChrome: boolean;
  isEdge: boolean;
}

/** The keys of the apps that the footer offers, in display order. */
export function footerKeys({ platform, isElectron, isChrome, isEdge }: FooterPlatform): string[] {
  if (platform === 'mac') {
    if (isElectron) return ['iOS', 'android'];
    return [...(isChrome ? ['chromeExtension'] : []), 'macApp', 'iOS', 'android'];
  }
  if (platform !== 'windows') return [];
  const inEveryClient = ['outlookToolbar', 'android', 'iOS'];
  if (isElectron) return ['chromeExtension', ...inEveryClient];
  if (isEdge) return ['edgeExtension', 'windowsPhone8', ...inEveryClient];
  return [...(isChrome ? ['chromeExtension'] : []), 'windowsPhone8', ...inEveryClient];
}
