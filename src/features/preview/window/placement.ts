// Where a preview stands on the page, and what comes back when it closes.
import { App } from '#app/App';
import { currentMailbox, isInCampaigns, isInMessages } from '#app/routing/currentRoute';
import { isComposition, ModuleAction, ModuleSubAction } from '#app/routing/route';
import { router } from '#app/routing/router';
import { vent } from '#base/bus';
import type { PreviewRequest } from '#model/files/PreviewRequest';

const bodyClasses = ['', '-message', '-with-tl', '-fullscreen'].map((suffix) => `preview-attachment${suffix}`);

/** A message, a mail or a campaign is open. */
export const isMessageMode = (): boolean =>
  (isInMessages() || isInCampaigns() || currentMailbox() !== undefined) && Boolean(App.Globals.route?.action);

export const isBesideSheet = (): boolean => document.body.classList.contains('preview-attachment-with-tl');

export interface Place {
  root: HTMLElement;
  remove(): void;
}

/**
 * Adds an empty window to the page. Without a target it gets a column of its own, so that it survives when a reply
 * replaces the open message.
 */
export function createPlace({ target, shouldPopup }: Pick<PreviewRequest, 'target' | 'shouldPopup'> = {}): Place {
  const root = document.createElement('section');
  root.className = 'attachment-preview-view module-container flex';
  root.classList.toggle('pop-up', Boolean(shouldPopup));
  const column = Object.assign(document.createElement('div'), { className: 'preview-column' });
  const parent = shouldPopup ? document.body : (target ?? column);
  parent.append(root);
  if (parent === column) App.Globals.contentRegion?.after(column);
  return {
    root,
    remove() {
      root.remove();
      column.remove();
      document.body.classList.remove(...bodyClasses);
      App.Globals.trackleafContainer?.classList.remove('hide-trackleaf');
    },
  };
}

/** Tells the page's layout what stands beside the preview, and brings it to the front on small screens. */
export function markPage({ shouldPopup, showWithTl, fromMsgList, isDesignMode }: PreviewRequest): void {
  const { route, trackleafContainer, contentContainer } = App.Globals;
  const { classList } = document.body;
  const isBesideMessage = !showWithTl && !fromMsgList && route?.action !== ModuleAction.ViewDocument;
  classList.toggle('preview-attachment', !shouldPopup);
  classList.toggle('preview-attachment-with-tl', isMessageMode() && Boolean(showWithTl));
  classList.toggle('preview-attachment-message', isMessageMode() && isBesideMessage);
  trackleafContainer?.classList.toggle('hide-trackleaf', Boolean(fromMsgList));
  if (isDesignMode) return;
  vent.pub('make:primary', showWithTl && App.platformInfo.isMobileSize ? trackleafContainer : contentContainer);
}

const closeViewer = (): void => vent.pub('pdfviewer:close');

/** Back closes the file, and leaves the item that it was opened from. */
export function closeOnBack({ target, shouldPopup }: Pick<PreviewRequest, 'target' | 'shouldPopup'> = {}): void {
  // a file in a `target` is the open item, which has a route of its own
  if (!target && !shouldPopup) router.cover(closeViewer);
}

/** The file has closed in another way than by Back. */
export const endCloseOnBack = (): void => router.uncover(closeViewer);

/** Brings back the column that was in front before the preview. */
export function restoreColumns(): void {
  endCloseOnBack();
  const { route, contentContainer, trackleafContainer, leftPanel, defaultBanner } = App.Globals;
  if (route?.action) {
    const isInSheet = route.subAction === ModuleSubAction.Trackleaf;
    vent.pub('make:primary', isInSheet ? trackleafContainer : contentContainer);
  } else if (App.platformInfo.isMobileSize) {
    // Only on phones: this also empties the item column, which wider screens still show.
    vent.pub('make:primary', leftPanel);
    vent.pub('make:primary', defaultBanner);
  }
}

/** Returns the sheet from the previewed file to the draft or the item. */
export function restoreSheet(): void {
  const isComposing = isComposition(App.Globals.route ?? {});
  vent.pub(isComposing ? 'view:trackleaf:reset:to:compose' : 'view:trackleaf:reset:to:original');
}
