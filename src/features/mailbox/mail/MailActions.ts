import { App } from '#app/App';
import { Folders, type ModuleLetter } from '#app/routing/route';
import type { Order } from '#app/unsavedWork';
import { vent } from '#base/bus';
import type { Moved } from '#list/ListOptions';
import { currentFolder } from '#list/loading/folderFilter';
import { removeItems } from '#list/rows/removeItems';
import { subjectsOf } from '#list/rows/subjectsOf';
import { batchAnswerOf, type ConnectorAnswer, isNotFound } from '#model/mail/ConnectorAnswer';
import { keepCount } from '#model/mail/folderNames';
import { carryOut, tellUndone } from '#view/orders/carryOut';
import { failureNotice, reportFailure } from '../accounts';
import type { MailProvider } from './MailProvider';
import { askForFolder } from './moveWindow';
import { storedRow } from './storedRows';

/** Moves and deletes the listed mails, and keeps the rows and the unread count in step with the mailbox. */
export class MailActions {
  /** The folder in which the user has opened an unread mail, until the provider confirms that it is read. */
  private readIn: string | undefined;
  private readonly module = App.Globals.route?.module as ModuleLetter;

  constructor(private readonly provider: MailProvider) {
    const { prefix, readEvent } = provider;
    const moveToTrash = (id: string | undefined, trashId: string) =>
      vent.pub('list:move:checked:items', trashId, id ? [id] : undefined);
    vent.on(`${prefix}:move:message:to:delete`, moveToTrash, this);
    vent.on(`${prefix}:move:multiple:message:to:delete`, () => vent.pub(`${prefix}:delete:message:confirm`), this);
    vent.on(`${prefix}:delete:message:complete`, this.onDeleted, this);
    for (const reply of ['accept', 'maybe', 'decline'] as const) {
      vent.on(`${prefix}:${reply}:event:message:complete`, this.onAnswered, this);
      // Gmail answers through the calendar's event. Without one, the connector sends nothing and never calls back.
      vent.on(`google:${reply}:event:message`, (...[{ event }]) => event?.id || reportFailure('ANSWER'), this);
    }
    vent.on(readEvent, this.onRead, this);
  }

  destroy(): void {
    vent.destroy(this);
  }

  onMoveItems(ids: string[], target: string | false, done: Moved): void {
    if (target) void this.move(ids, target, done);
    else if (this.provider.prefix === 'outlook')
      askForFolder((folderId) => vent.pub('list:move:checked:items', folderId, ids));
  }

  onUnreadOpened(mailId: string): void {
    this.readIn = currentFolder();
    vent.pub('view:message:on:message:read', mailId, mailId);
  }

  /** Deletes mails for good. Resolves with whether they were deleted. */
  deleteForever(ids: string[]): Promise<boolean> {
    const { prefix: mailbox } = this.provider;
    const send = () => batchAnswerOf((done) => vent.pub(`api:delete:${mailbox}:messages`, ids, done));
    return removeItems({ kind: 'forever', guids: ids, mailbox }, send, { others: failureNotice('DELETE') });
  }

  private async move(ids: string[], target: string, done: Moved): Promise<void> {
    const { provider } = this;
    const folder = currentFolder();
    const isFixed = provider.fixedFolders.includes(folder);
    const source = isFixed ? undefined : folder;
    const what = { guids: ids, mailbox: provider.prefix, name: subjectsOf(ids) };
    const order: Order = { kind: 'move', label: target, source, ...what };
    const answer = await carryOut(order, () => provider.move(ids, target, source));
    if (!answer.responseStatus) {
      done(true, isFixed && target !== 'TRASH');
      return this.refreshCount(folder);
    }
    done(false);
    tellUndone(order, answer, { others: failureNotice('MOVE') });
    if (ids.length > 1) vent.pub('force:refresh:module:list', true, 'list-move');
  }

  /** Removing the row also closes the mail's page. */
  private onDeleted(answer: ConnectorAnswer<object>, mailId: string): void {
    // The list removes ticked rows before it deletes their mails, and then counts and reports them itself.
    if (!storedRow(mailId) && App.Globals.route?.guid !== mailId) return;
    // another tab or device may have deleted it before
    if (answer.error && !isNotFound(answer)) {
      reportFailure('DELETE');
      return;
    }
    vent.pub('list:remove:items', [mailId]);
    vent.pub('list:check:remove:items', [mailId]);
  }

  /** The mail may have a text and files of its own, so the trash keeps it. */
  private onAnswered({ error }: ConnectorAnswer<object>, mailId: string): void {
    if (error) reportFailure('ANSWER');
    else vent.pub(`${this.provider.prefix}:trash:message`, mailId);
  }

  private onRead(): void {
    if (this.readIn !== undefined) void this.refreshCount(this.readIn);
    this.readIn = undefined;
  }

  private async refreshCount(folder: string): Promise<void> {
    const count = await this.provider.unreadCount(folder);
    const folders = Folders[this.module];
    if (count === undefined || !folders) return;
    keepCount(folders, folder, count);
    vent.pub(`${this.provider.prefix}:list:folder:update`);
  }
}
