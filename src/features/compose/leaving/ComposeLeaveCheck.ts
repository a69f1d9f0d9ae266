import { App } from '#app/App';
import type { RouteOptions, RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { type Exit, LeaveCheck } from '#view/leaving/LeaveCheck';
import type { DOZCompose } from '../draft/DOZCompose';
import { isInDrafts, removeDraftRow } from './closeScreen';
import { deleteDraft, tellSent } from './discardDraft';
import { keepsScreen } from './keepsScreen';

export class ComposeLeaveCheck extends LeaveCheck {
  private notShowSaveMessage = false;

  constructor(private readonly compose: DOZCompose) {
    super();
    App.composePopupCheck = false;
    vent.on('view:compose:draft:popup:suppress', this.onSuppressDraftPopup, this);
    vent.on('view:compose:sent:check', this.onSentElsewhere, this);
    vent.on('view:message:on:message:bulk:delete:success', this.closeIfAmong, this);
  }

  private onSuppressDraftPopup(): void {
    this.notShowSaveMessage = true;
  }

  protected get hasEnded(): boolean {
    return this.compose.isClosed;
  }

  protected get isEditing(): boolean {
    return this.compose.draft.phase === 'editing';
  }

  protected keepsScreen(asked: RouteRecord, options: RouteOptions): boolean {
    return keepsScreen(App.Globals.route ?? {}, asked, options, this.compose.draft.guid);
  }

  protected leave(exit: Exit): void {
    const { compose } = this;
    // the outcome of these must reach the user
    if (['waiting', 'sending', 'discarding'].includes(compose.draft.phase)) return;
    compose.screen.completeRecipients();
    if (this.isEditing && !this.isSilent) this.ask(exit);
    else if (compose.basicMail ? compose.isChanged : exit.isSignOut && compose.hasUnconfirmed)
      void this.settle(exit, () => this.save());
    else {
      if (compose.isChanged) vent.pub('pdfviewer:close');
      compose.leave();
      exit.go();
    }
  }

  /** A reopened draft is saved without a question, as is any answer or mail begun in a Drafts folder. */
  private get isSilent(): boolean {
    const { draft, mail } = this.compose;
    const isDraftsFolder = isInDrafts(App.Globals.route ?? {});
    return (
      this.notShowSaveMessage ||
      draft.action === 'newDraftMessage' ||
      (isDraftsFolder && (draft.action !== 'new' || mail !== undefined))
    );
  }

  protected override openQuestion(callback: (isToSave: boolean) => void) {
    if (!App.platformInfo.isMobileSize) return super.openQuestion(callback);
    const { CONFIRM_TEXT, CANCEL_TEXT } = Locale.ViewCompose.Draft;
    const menu = { isClosed: false };
    vent.pub('modalmenu:create', {
      buttonList: [
        { text: CONFIRM_TEXT, action: 'confirm', classes: { 'btn-white': true } },
        { text: CANCEL_TEXT, action: 'cancel', classes: { 'btn-black': true } },
      ],
      hideCloseIcon: true,
      callback(action) {
        menu.isClosed = true;
        callback(action === 'confirm');
      },
    });
    return menu;
  }

  protected async save(): Promise<boolean> {
    const { compose } = this;
    // begun now, so that a refusal during the save counts too
    const filesSettled = compose.files.settled();
    if (!(await (compose.basicMail?.save() ?? compose.saveDraft(!this.exit?.isSignOut)))) return false;
    if (!this.exit?.isSignOut) return this.isEditing;
    if (!(await filesSettled)) return false;
    // words typed meanwhile otherwise follow in the background
    return compose.isChanged ? this.save() : this.isEditing;
  }

  /** Changes to a secure draft are saved first, so that the draft in the trash is complete. */
  protected async delete(): Promise<boolean> {
    const { compose } = this;
    if (!compose.basicMail && compose.isChanged && !(await this.save())) return false;
    vent.pub('view:compose:module:discard:draft');
    compose.end();
    const deletion = deleteDraft(compose).then((isDeleted) => isDeleted && removeDraftRow(compose.rowGuid));
    if (this.exit?.isSignOut) await deletion;
    return true;
  }

  protected end(): void {
    if (!this.hasEnded && isInDrafts(App.Globals.route ?? {})) vent.pub('refresh:module:list:event');
    this.compose.leave();
  }

  private isOwn(guid: string): boolean {
    return !this.hasEnded && isSameGuid(guid, this.compose.draft.guid);
  }

  private onSentElsewhere(guid: string): void {
    if (this.isOwn(guid) && this.compose.draft.phase !== 'sending') tellSent(this.compose);
  }

  private closeIfAmong(guids: string[]): void {
    if (!guids.some((guid) => this.isOwn(guid))) return;
    this.compose.onDeleted();
    vent.pub('app:clean:route');
  }
}
