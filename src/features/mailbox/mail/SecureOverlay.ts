import { App } from '#app/App';
import { Folders, type ModuleLetter } from '#app/routing/route';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { bareGuid } from '#base/guid';
import { ChangeNotices } from '#list/loading/ChangeNotices';
import { currentFolder } from '#list/loading/folderFilter';
import { currentListActions } from '#list/rows/currentList';
import type { MessageListItem } from '#service/messages/MessageRecord';
import type { MailProvider } from './MailProvider';
import { closedState, messageItemRefactor, type Recognition } from './mailRow';
import { ownIcon } from './PortalIcons';
import { isUnchanged, ownPortal, storedRow } from './storedRows';

/** Shows the secure messages of the user's portal in the rows of the mails that announce them, and keeps them current. */
export class SecureOverlay {
  /** The ids of the mails that announce each secure message. */
  private readonly secureHashMaps = new Map<string, Set<string>>();
  private readonly askedDocuments = new Set<string>();
  private readonly notices = new ChangeNotices((guids) => this.lookUp(guids, true));
  private lookupCount = 0;
  /** The latest lookup that has returned each secure message. Responses can arrive out of order. */
  private readonly lastLookups = new Map<string, number>();
  private isDestroyed = false;

  constructor(private readonly provider: Pick<MailProvider, 'showRecipientFolders'>) {
    vent.on('notification:payload:subscription', this.onItemChange, this);
    vent.on('view:message:on:message:read', this.onRead, this);
  }

  destroy(): void {
    this.isDestroyed = true;
    vent.destroy(this);
    this.notices.destroy();
  }

  /** Looks up what a page of mails announces, with one request for its messages and one for its new documents. */
  addPage(page: Recognition[]): void {
    const messages = new Set<string>();
    const documents = new Set<string>();
    for (const { row, lookup } of page) {
      const { guid, secureGuid } = row;
      if (!lookup || !secureGuid) continue;
      this.secureHashMaps.set(secureGuid, (this.secureHashMaps.get(secureGuid) ?? new Set<string>()).add(guid));
      if (lookup === 'message') messages.add(secureGuid);
      else if (!this.askedDocuments.has(secureGuid)) documents.add(secureGuid);
    }
    if (messages.size > 0) this.lookUp([...messages], false);
    if (documents.size > 0) this.lookUpDocuments([...documents]);
  }

  private lookUpDocuments(attachmentGuids: string[]): void {
    for (const guid of attachmentGuids) this.askedDocuments.add(guid);
    const filter = { associations: ['Sent', 'Received'], attachmentGuids };
    vent.pub('api:search:esignatures', { page: 1, pageSize: attachmentGuids.length, filter });
  }

  /** Unlike the list's search, the single search covers all its guids and cancels no other. */
  private lookUp(messageGuids: string[], isChange: boolean): void {
    const lookup = ++this.lookupCount;
    vent.pub('api:search:messages:single', { filter: { messageGuids } }, (answer) => {
      if (this.isDestroyed) return;
      if (!answer.responseStatus) this.take(answer.results ?? [], lookup, isChange);
      else if (isChange) App.checkSessionExpiredAPI(answer, () => this.isDestroyed || this.lookUp(messageGuids, true));
    });
  }

  private take(records: MessageListItem[], lookup: number, isChange: boolean): void {
    const guids = records.map(({ guid }) => guid);
    vent.pub('notification:resource:subscribe', guids, 'message');
    for (const record of records) {
      const key = bareGuid(record.guid);
      if (lookup < (this.lastLookups.get(key) ?? 0)) continue;
      this.lastLookups.set(key, lookup);
      if (isChange || closedState(record)) vent.pub('notification:message:update', record);
      for (const mailId of this.secureHashMaps.get(key) ?? []) this.overlay(mailId, record);
    }
  }

  private overlay(guid: string, record: MessageListItem): void {
    const stored = storedRow(guid);
    if (!stored) return;
    const mail = { guid, date: stored.date, action: ownPortal().penCode.toLowerCase(), penIcon: ownIcon() };
    const row = messageItemRefactor(record, this.showsRecipients, mail);
    if (!isUnchanged(stored, row)) currentListActions.updateListItem(guid, row);
  }

  private get showsRecipients(): boolean {
    const folders = Folders[App.Globals.route?.module as ModuleLetter];
    return this.provider.showRecipientFolders.some((name) => folders?.byName[name] === currentFolder());
  }

  /** `guid` may be an attachment's, in which case its message is refreshed. */
  private onItemChange(guid: string): void {
    const key = bareGuid(guid);
    const holder = store.getState().currentList.subItemsHashMap.get(key);
    const secureGuid = this.secureHashMaps.has(key) ? key : holder && storedRow(holder)?.secureGuid;
    if (secureGuid) this.notices.add(secureGuid);
  }

  private onRead(_guid: string, rawGuid: string): void {
    for (const mailId of this.secureHashMaps.get(rawGuid) ?? [rawGuid]) currentListActions.setIsRead(mailId, mailId);
    vent.pub('folder:selector:get:counts');
  }
}
