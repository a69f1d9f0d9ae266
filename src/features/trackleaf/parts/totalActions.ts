import { App } from '#app/App';
import { extension } from '#app/platform/extension';
import { isSheetOnly } from '#app/routing/currentRoute';
import { ModuleAction, routeText } from '#app/routing/route';
import { bareGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { getTrackingIdAlias } from '#model/tracking/trackingAliases';
import { windowAddress } from '#service/session/windowAddress';
import type { CellKind } from '../grid/Grid';
import type { ShownFile, ShownMessage } from '../Sheet';
import { titled } from '../tooltips/tooltips';
import { alertTip } from '../tooltips/withTooltip';

type Action = (() => void) | undefined;

/** A message's total leads to its timeline, or explains why the user's group may not see that. */
export function messageTotalAction({ guid, record }: ShownMessage, kind: CellKind): Action {
  const { REPLIED, FORWARD } = Locale.Trackleaf.GUEST_TRACKING;
  if (record.messageOptions?.allowTracking === false) return undefined;
  if (App.portalPermissionsManager.isAdvancedTrackingEnabled)
    return () => openTimeline(bareGuid(guid), getTrackingIdAlias(kind));
  return kind === 'retrieved' ? undefined : () => alertTip(titled(kind === 'replied' ? REPLIED : FORWARD));
}

/** Of a file's totals only that of prints reacts, and only to explain a restriction. */
export function fileTotalAction({ isDocument }: ShownFile, kind: CellKind): Action {
  const { DOC_PRINTED, FILE_PRINTED } = Locale.Trackleaf.GUEST_TRACKING;
  if (kind !== 'printed' || App.portalPermissionsManager.isAdvancedTrackingEnabled) return undefined;
  return () => alertTip(titled(isDocument ? DOC_PRINTED : FILE_PRINTED));
}

/** A page that shows only the sheet has no room for the timeline, so its host or a new window shows it. */
function openTimeline(guid: string, subAction: string): void {
  const timeline = { action: ModuleAction.Timeline, guid, subAction };
  const text = routeText({ module: App.Globals.route?.module, folder: App.Globals.route?.folder, ...timeline });
  if (!isSheetOnly()) App.setRoute(timeline);
  else if (App.mode !== 'chrome') window.open(windowAddress(text, { sm: '1' }), '_blank');
  else {
    const route = text.replace(/\/$/, '');
    extension()?.sendMessage({ command: 'viewRoute', route });
    window.parent.postMessage({ type: 'viewRoute', route }, '*');
  }
}
