import { App, provide } from '#app/App';
import { autoRefreshTime } from '#app/autoRefreshTime';
import { startAccount } from '#features/account/index';
import { startAdmin } from '#features/admin/index';
import { startCampaigns } from '#features/campaigns/index';
import { startCompose } from '#features/compose/index';
import { startConnectors } from '#features/connectors/index';
import { startContacts } from '#features/contacts/index';
import { startDevice } from '#features/device/index';
import { startEsignature } from '#features/esignature/index';
import { startFiles } from '#features/files/index';
import { startHome } from '#features/home/index';
import { startMailbox } from '#features/mailbox/index';
import { startMessages } from '#features/messages/index';
import { startDesktopNotices } from '#features/notices/startDesktopNotices';
import { startLostOrders } from '#features/notices/startLostOrders';
import { startPreview } from '#features/preview/index';
import { startPrint } from '#features/print/index';
import { startRealtime } from '#features/realtime/index';
import { startTimeline } from '#features/timeline/index';
import { startTrackleaf } from '#features/trackleaf/index';
import { startUpload } from '#features/upload/index';
import { bindEvent, unbindEvent } from '#service/index';
import { expectFirstRows } from '#view/afterFirstRows';

/** Starts the features that need a signed-in user. Returns a function that stops them. */
export function startFeatures(): () => void {
  provide({ autoRefreshTime });
  expectFirstRows();
  if (!App.Globals.MockMode) bindEvent();
  // Upload comes before files: a tile needs the upload record that the same "add:attachment" creates.
  const stops = [
    unbindEvent,
    startDesktopNotices(),
    startLostOrders(),
    startRealtime(),
    startDevice(),
    startMessages(),
    startTrackleaf(),
    startTimeline(),
    startPrint(),
    startCompose(),
    startContacts(),
    startHome(),
    startCampaigns(),
    startAdmin(),
    startConnectors(),
    startMailbox(),
    startAccount(),
    startUpload(),
    startFiles(),
    startPreview(),
    startEsignature(),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}
