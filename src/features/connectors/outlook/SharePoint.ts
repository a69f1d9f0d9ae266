import { Folders, folderTable, ModuleNames } from '#app/routing/route';
import type { ConnectorAnswer, ConnectorFailure } from '#model/mail/ConnectorAnswer';
import type { OutlookDriveItem, OutlookTreeNode } from '#model/mail/outlook';
import { path } from '#service/transport/path';
import { singlePage } from '../account/paging';
import { isOutage, refusal } from '../account/send';
import { pushPage, serve, serveSearch } from '../account/serve';
import { tableOf } from '../account/tableOf';
import { isFile, newestFirst } from './driveItems';
import type { Site } from './events';
import type { Graph } from './Graph';

/** A library, folder or file. */
type SiteItem = OutlookDriveItem & OutlookTreeNode & { lv: number; childList: SiteItem[] };

interface Sites {
  /** Every item by id, and the libraries and folders by route key. */
  siteHash: Record<string, SiteItem>;
  siteRoute: Record<string, SiteItem>;
}

/** The route key of all files. */
const allFiles = 'a';

const withDescendants = (item: SiteItem): SiteItem[] => [item, ...item.childList.flatMap(withDescendants)];

/** The document libraries of the root site. They are read once for each connection. */
export class SharePoint {
  sites?: Sites;
  /** When the latest walk began. */
  readAt = 0;
  private walking?: Promise<ConnectorFailure | undefined>;

  constructor(private readonly graph: Graph) {
    const root = () => graph.get<Site>('sites/root');
    serveSearch(
      graph.account,
      'api:search:outlook:sharepoint',
      async ({ filter }) => {
        const failure = this.sites ? undefined : await (this.walking ?? this.walk(root()));
        if (failure && isOutage(failure)) return failure;
        return this.pageOf(`${filter?.types ?? ''}`);
      },
      () => singlePage([]),
    );
    serve(graph.account, {
      'outlook:get:sites:root': () => {
        const site = root();
        void this.walk(site).then(() => pushPage('api:search:outlook:sharepoint', this.pageOf(allFiles)));
        return site;
      },
    });
  }

  clear(): void {
    this.sites = this.walking = undefined;
    Folders[ModuleNames.SharePoint] = folderTable({ All: allFiles }, 'All');
  }

  private pageOf(folderKey: string) {
    const { siteHash = {}, siteRoute } = this.sites ?? {};
    const items =
      siteRoute?.[folderKey]?.childList ?? (folderKey === allFiles ? newestFirst(Object.values(siteHash)) : []);
    return singlePage(items.filter(isFile));
  }

  /** After a failure there is no tree, so the next search tries again. */
  private walk(rootSite: Promise<ConnectorAnswer<Site>>): Promise<ConnectorFailure | undefined> {
    const readAt = Date.now();
    const walking = this.readLibraries(rootSite).then((libraries) => {
      const isLatest = this.walking === walking;
      if (isLatest) this.walking = undefined;
      if ('error' in libraries) return libraries;
      if (isLatest) {
        this.organize(libraries);
        this.readAt = readAt;
      }
      return undefined;
    });
    this.walking = walking;
    return walking;
  }

  private async readLibraries(rootSite: Promise<ConnectorAnswer<Site>>): Promise<SiteItem[] | ConnectorFailure> {
    const site = await rootSite;
    if (site.error) return site;
    const { hostname } = site.siteCollection ?? {};
    if (!hostname) return refusal('itemNotFound', 'There is no site collection.');
    const libraries = await this.graph.getAll<OutlookDriveItem>(path`sites/${hostname}/drives`);
    if (libraries.error) return libraries;

    const read = async (library: OutlookDriveItem, listed: OutlookDriveItem, parent?: SiteItem): Promise<SiteItem> => {
      const name = listed.name?.toLowerCase() ?? '';
      const place = parent
        ? { filterId: `${parent.filterId}>${name}`, lv: parent.lv + 1, parentFolderId: parent.id }
        : { filterId: name, lv: 0 };
      const item: SiteItem = { ...listed, ...place, driveName: library.name ?? '', childList: [] };
      if (parent && !item.folder) return item;
      const folder = parent ? path`drives/${library.id}/items/${item.id}` : path`drives/${library.id}/root`;
      const children = await this.graph.list<OutlookDriveItem>(`${folder}/children`, () => []);
      item.childList = await Promise.all(children.map((child) => read(library, child, item)));
      return item;
    };
    return Promise.all((libraries.value ?? []).map((library) => read(library, library)));
  }

  private organize(libraries: SiteItem[]): void {
    const items = libraries.flatMap(withDescendants);
    const folders = items.filter((item) => !isFile(item));
    const table = folderTable({ All: allFiles }, 'All');
    for (const { filterId, name } of folders) {
      table.byId[filterId] = name ?? '';
      table.byName[name ?? ''] = filterId;
    }
    Folders[ModuleNames.SharePoint] = table;
    this.sites = {
      siteHash: tableOf(items.map((item) => [item.id, item])),
      siteRoute: tableOf(folders.map((folder) => [folder.filterId, folder])),
    };
  }
}
