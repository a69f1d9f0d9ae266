import { App } from '#app/App';
import type { MailAccount } from '#app/routing/route';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { lockAttachment, selectAttachment } from '#model/files/attachmentsInfo';
import type { UIAttachment } from '#model/files/UIAttachment';
import { doCheckLinkAttachment, doCheckLinkAttachments, parentFiles } from './draft/linkFiles';
import { searchMessageTracking } from './message/loadMessage';
import { isMessage, type Sheet, type ShownMessage } from './Sheet';

declare module '#base/bus' {
  // Published by the page that hosts the application. No screen publishes them.
  interface AppEvents {
    /** Sends one of the parent's files along with the answer, whatever the user ticks. */
    'lock:attachment': [attachmentGuid: string];
    /** Does so with all documents for signature. */
    'lock:attachments': [];
    /** Ticks all files of the parent for "forward", and unticks them for another action. */
    'compose:action:event': [action: string];
    /**
     * Both let the user switch the draft to unencrypted mail. Outside a connected mailbox, the host page must then send
     * it, and learns of the switch by "view:trackleaf:basic:compose".
     */
    'view:trackleaf:module:set:compose:outlook': [];
    'view:trackleaf:module:set:compose:google': [];
    /** Shows a warning above the details of the open message. An empty text removes it. */
    'warning:trackleaf': [text: string];
    /** Loads the tracking of the open message again. */
    'view:trackleaf:module:auto:refresh': [];
    /** Scrolls the sheet to its top. */
    'view:trackleaf:module:refresh:scroll': [];
  }
}

/** Follows the commands with which a host page controls the sheet. */
export class HostCommands {
  constructor(private readonly sheet: Sheet) {
    const lock = (isMeant: (file: UIAttachment) => boolean) => this.lockFiles(parentFiles().filter(isMeant));
    vent.on('lock:attachments', () => lock(({ isEsignable }) => isEsignable), this);
    vent.on('lock:attachment', (wanted) => lock(({ guid }) => isSameGuid(guid, wanted)), this);
    vent.on('compose:action:event', (action) => this.tickFiles(action === 'forward'), this);
    vent.on('view:trackleaf:module:set:compose:outlook', () => this.setMailbox('outlook'), this);
    vent.on('view:trackleaf:module:set:compose:google', () => this.setMailbox('google'), this);
    vent.on('warning:trackleaf', this.warn, this);
    vent.on('view:trackleaf:module:auto:refresh', this.refreshTracking, this);
    vent.on('view:trackleaf:module:refresh:scroll', scrollToTop, this);
    vent.on('trackleaf:shown', scrollToTop, this);
    for (const toggled of ['trackleaf:shown', 'trackleaf:hidden'] as const) vent.on(toggled, uncheckRows, this);
  }

  destroy(): void {
    vent.destroy(this);
  }

  private lockFiles(files: readonly UIAttachment[]): void {
    for (const { guid } of files) {
      lockAttachment(guid);
      void doCheckLinkAttachment(this.sheet, { guid, isSelected: true });
    }
  }

  private tickFiles(isSelected: boolean): void {
    for (const { guid } of parentFiles()) selectAttachment(guid, isSelected);
    doCheckLinkAttachments(this.sheet);
  }

  private setMailbox(mailbox: MailAccount): void {
    const { openDraft } = this.sheet;
    if (openDraft) openDraft.mailbox = mailbox;
    this.sheet.changed();
  }

  /** The open message, also while one of its files lies over it. */
  private get message(): ShownMessage | undefined {
    return [this.sheet.shown, this.sheet.under].find(isMessage);
  }

  private warn(text: string): void {
    if (!this.message) return;
    this.message.warning = text;
    this.sheet.changed();
  }

  private refreshTracking(): void {
    if (this.message) void searchMessageTracking(this.sheet, this.message);
  }
}

const uncheckRows = () => vent.pub('check:all:selected', false);

function scrollToTop(): void {
  App.Globals.trackleafContainer?.scrollTo({ top: 0 });
}
