/** The portal's title, while an item's name stands in for it. */
let portalTitle = '';

/** Browsers name a saved PDF after the page's title, which is the same for all items. */
export function nameAfterItem(): void {
  portalTitle ||= document.title;
  const find = (selector: string) => document.querySelector(selector)?.textContent?.trim();
  document.title = find('#previewPageName') || find('.module-content-region .subject') || portalTitle;
}

export function restoreTitle(): void {
  if (portalTitle) document.title = portalTitle;
  portalTitle = '';
}
