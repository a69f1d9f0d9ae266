import { pageUrl } from '#app/launch/pageUrl';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { type CampaignRecipient, ServiceCampaign } from '#service/ServiceCampaign';
import { ServiceTracking, type TrackingRecord } from '#service/ServiceTracking';
import { codeOf, failure, type ResultPage } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import type { Callback } from '#service/transport/operation';
import { NOTHING_FOUND, orEmptyPage, readAllPages } from '#service/transport/readAllPages';
import { createCsvDownload } from '#view/createCsvDownload';
import { tellRefusal } from '#view/onRefusal';
import { attachmentGroupOf, type Campaign } from '../store/Campaign';
import { type CampaignExportRequest, exportName, exportRows } from './exportRows';

const pageSize = 1000;

/** Writes a campaign's tracking as CSV files. An export goes on when the page is left. */
export const CampaignTrackingExport = {
  /** Resolves when the file is written, or the user has been told why there is none. */
  async onExportClicked(campaign: Campaign, request: CampaignExportRequest): Promise<void> {
    const { guid = '' } = campaign;
    const { type, attachment, isExclusive } = request;
    const group = attachment && attachmentGroupOf(campaign, attachment.guid);
    if (attachment && !group) return tellNoData();

    const recipients = attachment && !isExclusive ? [] : await readRecipients(guid);
    const events = recipients && (type === 'MessageSent' ? recipients : await readEvents(guid, group));
    if (!recipients || !events) return;

    const rows = exportRows(request, { campaign, events, recipients, baseUrl: pageUrl('') });
    if (rows.length === 0) tellNoData();
    else createCsvDownload(rows, exportName(request));
  },
};

function tellNoData(): void {
  const { NO_DATA_FOR_EXPORT_TITLE, NO_DATA_FOR_EXPORT } = Locale.ECAMPAIGN;
  vent.pub('alert:event', { title: NO_DATA_FOR_EXPORT_TITLE, text: NO_DATA_FOR_EXPORT });
}

const readRecipients = (guid: string) =>
  readAllRows<CampaignRecipient>((page, callback) =>
    ServiceCampaign.searchCampaignRecipients({ guid, page, pageSize }, callback),
  );

/** The events of an attachment group, or without one those of the message. */
function readEvents(campaignGuid: string, group: string | undefined) {
  const search = group ? ServiceTracking.searchAttachmentTracking : ServiceTracking.searchMessageTracking;
  const filter = { campaignGuid, attachmentGroupGuids: group ? [group] : [] };
  return readAllRows<TrackingRecord>((page, callback) => search({ page, pageSize, filter, skipEvent: true }, callback));
}

/** Undefined, and the user told, if a page fails or a later one is empty: the file would be incomplete. */
async function readAllRows<Row>(
  search: (page: number, callback: Callback<ResultPage<Row>>) => unknown,
): Promise<Row[] | undefined> {
  const all = await readAllPages<Row>(async (page) => {
    const answer = orEmptyPage(await askRenewing<ResultPage<Row>>((callback) => search(page, callback)));
    const isEmpty = !answer.responseStatus && !answer.results?.length;
    return isEmpty && page > 1 ? failure(NOTHING_FOUND, '') : answer;
  });
  if (!all.responseStatus) return all.results;
  if (codeOf(all) === NOTHING_FOUND) tellNoData();
  else tellRefusal(all.responseStatus);
  return undefined;
}
