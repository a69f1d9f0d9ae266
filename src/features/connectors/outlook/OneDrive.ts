import { vent } from '#base/bus';
import { Latest } from '#base/Latest';
import { Locale } from '#locale/Locale';
import type { ConnectorAnswer } from '#model/mail/ConnectorAnswer';
import type { OutlookDriveItem } from '#model/mail/outlook';
import { path } from '#service/transport/path';
import { singlePage } from '../account/paging';
import { isOutage, readText, unanswered } from '../account/send';
import { pushPage, type SearchAnswer, serve, serveSearch } from '../account/serve';
import { tableOf } from '../account/tableOf';
import { isFile, newestFirst } from './driveItems';
import type { Collection, Graph } from './Graph';
import { connectPage } from './MailSearch';

type Listing = ConnectorAnswer<Collection<OutlookDriveItem>>;

/** Lists all files of the user's drive, whatever their folder. */
export class OneDrive {
  /** The items of the latest walk, by id. */
  driveHash = tableOf<OutlookDriveItem>();
  /** When the latest walk began. */
  readAt = 0;
  private readonly walks = new Latest();

  constructor(private readonly graph: Graph) {
    const root = (): Promise<Listing> => graph.getAll('me/drive/root/children');
    serveSearch(graph.account, 'api:search:outlook:drive', () => this.walk(root()), connectPage);
    serve(graph.account, {
      'outlook:get:drive:root': () => {
        const listing = root();
        void this.walk(listing).then((page) => page.error || pushPage('api:search:outlook:drive', page));
        return listing;
      },
      'outlook:get:drive': () => graph.get('me/drive'),
      'outlook:get:drive:item': (id) => graph.get(path`me/drive/items/${id}`),
      'outlook:get:drive:content': (id) => graph.get(path`me/drive/items/${id}/content`, { read: readText }),
      'outlook:get:drive:folder': (id) => graph.get(path`me/drive/items/${id}/children`),
    });
    // The list has closed, and a large drive may still take hundreds of requests.
    vent.on('app:on:route', (_, { hasModuleChanged }) => hasModuleChanged && this.walks.stop(), graph.account);
  }

  clear(): void {
    this.driveHash = tableOf();
    this.walks.stop();
  }

  private async walk(rootListing: Promise<Listing>): Promise<SearchAnswer> {
    const readAt = Date.now();
    const signal = this.walks.begin();
    const withDescendants = async (item: OutlookDriveItem): Promise<OutlookDriveItem[]> => {
      if (!item.folder?.childCount) return [item];
      const asBefore = () => Object.values(this.driveHash).filter((one) => one.parentReference?.id === item.id);
      const children = await this.graph.list(path`me/drive/items/${item.id}/children`, asBefore, signal);
      return [item, ...(await Promise.all(children.map(withDescendants))).flat()];
    };

    const root = await rootListing;
    const hasNoAccount = root.error?.code === 'UnknownError';
    if (root.error && !hasNoAccount && isOutage(root)) return root;
    const items = root.error ? [] : (await Promise.all((root.value ?? []).map(withDescendants))).flat();
    if (signal.aborted) return unanswered('abort');
    this.driveHash = tableOf(items.map((item) => [item.id, item]));
    this.readAt = readAt;
    const custom = hasNoAccount && [{ text: Locale.Outlook.DRIVE.ERROR.UnknownError }];
    return { ...singlePage(newestFirst(items.filter(isFile))), ...(custom && { custom }) };
  }
}
