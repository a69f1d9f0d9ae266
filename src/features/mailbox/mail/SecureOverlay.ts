import { App } from '#app/App';
import { Folders, type ModuleLetter } from '#app/routing/route';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { bareGuid } from '#base/guid';
import { ChangedItems, type LookedUp } from '#list/loading/ChangedItems';
import { currentFolder } from '#list/loading/folderFilter';
import { currentListActions } from '#list/rows/currentList';
import type { MessageListItem } from '#service/messages/MessageRecord';
import type { MailProvider } from './MailProvider';
import { type MailListRow, messageItemRefactor, ordinaryRow, type Recognition } from './mailRow';
import { ownIcon } from './PortalIcons';
import { isUnchanged, ownPortal, storedRow } from './storedRows';

/** Shows the secure messages of the user's portal in the rows of the mails that announce them, and keeps them current. */
export class SecureOverlay {
  /** The ids of the mails that announce each secure message. */
  private readonly secureHashMaps = new Map<string, Set<string>>();
  /** Announced messages that the portal does not have. Anybody can write a mail that announces one. */
  private readonly missing = new Set<string>();
  /** Unlike the list's search, the single search covers all its guids and cancels no other. */
  private readonly changes = new ChangedItems<MessageListItem>(
    (messageGuids, done) => vent.pub('api:search:messages:single', { filter: { messageGuids } }, done),
    (messages) => this.take(messages),
  );

  constructor(private readonly provider: Pick<MailProvider, 'showRecipientFolders' | 'action'>) {
    vent.on('notification:payload:subscription', this.onItemChange, this);
    vent.on('view:message:on:message:read', this.onRead, this);
  }

  destroy(): void {
    vent.destroy(this);
    this.changes.destroy();
  }

  /** Looks up the messages that a page of mails announces. */
  addPage(page: Recognition[]): void {
    const messages = new Set<string>();
    for (const { row, isOwn } of page) {
      const { guid, secureGuid } = row;
      if (!isOwn || !secureGuid) continue;
      this.secureHashMaps.set(secureGuid, (this.secureHashMaps.get(secureGuid) ?? new Set<string>()).add(guid));
      messages.add(secureGuid);
    }
    if (messages.size > 0) void this.changes.lookUp([...messages]);
  }

  /** The row itself, or an ordinary mail's if the portal does not have what the mail announces. */
  checked(row: MailListRow): MailListRow {
    const isForged = row.type === 'secure-portal' && this.missing.has(row.secureGuid ?? '');
    return isForged ? ordinaryRow(row, this.provider) : row;
  }

  private settle(guid: string, isFound: boolean): void {
    if (isFound) {
      this.missing.delete(guid);
      return;
    }
    this.missing.add(guid);
    for (const mailId of this.secureHashMaps.get(guid) ?? []) {
      const stored = storedRow(mailId);
      // an overlaid row has nothing left of its mail, and changes with the next page
      if (!stored || stored.message) continue;
      const row = this.checked(stored);
      if (!isUnchanged(stored, row)) currentListActions.updateListItem(mailId, row);
    }
  }

  private take(messages: LookedUp<MessageListItem>): void {
    const found = [...messages.keys()].filter((guid) => messages.get(guid));
    vent.pub('notification:resource:subscribe', found, 'message');
    for (const [guid, record] of messages) {
      this.settle(guid, record !== undefined);
      if (!record) continue;
      for (const mailId of this.secureHashMaps.get(guid) ?? []) this.overlay(mailId, record);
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
    if (secureGuid) this.changes.add(secureGuid);
  }

  private onRead(_guid: string, rawGuid: string): void {
    for (const mailId of this.secureHashMaps.get(rawGuid) ?? [rawGuid]) currentListActions.setIsRead(mailId, mailId);
    vent.pub('folder:selector:get:counts');
  }
}
