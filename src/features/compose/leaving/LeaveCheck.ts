import { App } from '#app/App';
import type { RouteOptions, RouteRecord } from '#app/routing/route';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import type { WaitFor } from '#service/session/keptWork';
import { onAnyClose } from '#view/windows/onAnyClose';
import { openPopup } from '#view/windows/openPopup';
import type { DOZCompose } from '../draft/DOZCompose';
import { isInDrafts, removeDraftRow } from './closeScreen';
import { deleteDraft } from './discardDraft';
import { keepsScreen } from './keepsScreen';

/** A request to leave: a route change, or a sign-out. */
interface Exit {
  go(): void;
  /** The session ends with it, so every request must be answered first. */
  isSignOut: boolean;
}

/** Stands between an open compose and everything that would close it. */
export class LeaveCheck {
  private question: { readonly isClosed: boolean } | undefined;
  private notShowSaveMessage = false;
  /** Set during the save before leaving. Of several attempts to leave, the last one is carried out. */
  private leaving: Exit | undefined;

  constructor(private readonly compose: DOZCompose) {
    App.composePopupCheck = false;
    vent.on('view:compose:draft:popup:check', this.onCheckDraftPopup, this);
    vent.on('view:compose:draft:popup:suppress', this.onSuppressDraftPopup, this);
    vent.on('view:compose:sent:check', this.onSentElsewhere, this);
    vent.on('view:message:on:message:bulk:delete:success', this.closeIfAmong, this);
    vent.on('session:save', this.onSessionSave, this);
  }

  destroy(): void {
    vent.destroy(this);
  }

  /** The user has been asked whether to save, and has not decided yet. */
  get isAsking(): boolean {
    return this.question?.isClosed === false;
  }

  private onSessionSave(waitFor: WaitFor): void {
    this.compose.screen.completeRecipients();
    this.compose.leave(waitFor);
  }

  private onSuppressDraftPopup(): void {
    this.notShowSaveMessage = true;
  }

  private onCheckDraftPopup(asked: RouteRecord, options: RouteOptions = {}, signOut?: () => void): void {
    const { compose } = this;
    const { phase, guid } = compose.draft;
    const exit = { go: signOut ?? (() => App.setRoute(asked, options)), isSignOut: signOut !== undefined };
    if (!signOut && keepsScreen(App.Globals.route ?? {}, asked, options, guid)) {
      App.composePopupCheck = true;
      exit.go();
      App.composePopupCheck = compose.isClosed;
      return;
    }
    // the outcome of these must reach the user
    if (phase === 'waiting' || phase === 'sending' || phase === 'discarding') return;
    if (this.leaving) {
      if (!this.leaving.isSignOut) this.leaving = exit;
      return;
    }
    compose.screen.completeRecipients();
    if (phase === 'editing' && !this.isSilent) this.ask(exit);
    else if (compose.basicMail ? compose.isChanged : exit.isSignOut && compose.hasUnconfirmed)
      void this.saveAndLeave(exit);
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

  private ask(exit: Exit): void {
    const { TITLE, TEXT, CONFIRM_TEXT, CANCEL_TEXT } = Locale.ViewCompose.Draft;
    const decide = (isToSave: boolean) => {
      if (this.compose.draft.phase !== 'editing') return;
      vent.pub('pdfviewer:close');
      void (isToSave ? this.saveAndLeave(exit) : this.deleteAndLeave(exit));
    };
    if (App.platformInfo.isMobileSize) {
      const menu = { isClosed: false };
      this.question = menu;
      vent.pub('modalmenu:create', {
        buttonList: [
          { text: CONFIRM_TEXT, action: 'confirm', classes: { 'btn-white': true } },
          { text: CANCEL_TEXT, action: 'cancel', classes: { 'btn-black': true } },
        ],
        hideCloseIcon: true,
        callback(action) {
          menu.isClosed = true;
          decide(action === 'confirm');
        },
      });
    } else
      this.question = openPopup('confirm:event', {
        title: TITLE,
        text: TEXT,
        confirmText: CONFIRM_TEXT,
        cancelText: CANCEL_TEXT,
        owner: this,
        callback: decide,
      });
  }

  private async saveAndLeave(exit: Exit): Promise<void> {
    const { compose } = this;
    const latest = await this.finishSave(exit, compose.basicMail?.save() ?? compose.saveDraft());
    if (!latest) return;
    // words typed while the save was under way follow in the background, unless the session ends first
    if (latest.isSignOut && compose.isChanged) return this.saveAndLeave(latest);
    if (isInDrafts(App.Globals.route ?? {})) vent.pub('refresh:module:list:event');
    compose.leave();
    latest.go();
  }

  /** Changes to a secure draft are saved first, so that the draft in the trash is complete. */
  private async deleteAndLeave(exit: Exit): Promise<void> {
    const { compose } = this;
    const needsSave = !compose.basicMail && compose.isChanged;
    const latest = needsSave ? await this.finishSave(exit, compose.saveDraft()) : exit;
    if (!latest) return;
    vent.pub('view:compose:module:discard:draft');
    compose.end();
    if (!latest.isSignOut) latest.go();
    const isDeleted = await deleteDraft(compose);
    if (latest.isSignOut) latest.go();
    else if (isDeleted) removeDraftRow(compose.rowGuid);
  }

  /** Resolves with the latest attempt to leave, or with nothing if the user has to stay. */
  private async finishSave(exit: Exit, save: Promise<boolean>): Promise<Exit | undefined> {
    this.leaving = exit;
    // begun now, so that a refusal during the save counts too
    const filesSettled = this.compose.files.settled();
    const isSaved = (await save) && (!this.leaving.isSignOut || (await filesSettled));
    const latest = this.leaving;
    this.leaving = undefined;
    if (this.compose.draft.phase !== 'editing') return undefined;
    if (!isSaved && latest.isSignOut) this.offerSignOut(latest);
    return isSaved ? latest : undefined;
  }

  /** A failed save must not keep the user signed in against their will. */
  private offerSignOut(exit: Exit): void {
    const { TITLE, SIGN_OUT } = Locale.Compose.NOT_SAVED;
    vent.pub('confirm:event', {
      title: TITLE,
      text: SIGN_OUT,
      callback: (isConfirmed) => isConfirmed && exit.go(),
    });
  }

  private isOwn(guid: string): boolean {
    return !this.compose.isClosed && isSameGuid(guid, this.compose.draft.guid);
  }

  private onSentElsewhere(guid: string): void {
    if (!this.isOwn(guid) || this.compose.draft.phase === 'sending') return;
    const { TITLE, MESSAGE } = Locale.Compose.COMPOSE_SENT;
    this.compose.change({ phase: 'failed' });
    const close = () => {
      this.closeIfAmong([guid]);
      removeDraftRow(guid);
    };
    vent.pub('alert:event', { title: TITLE, text: MESSAGE, hideCloseIcon: true, ...onAnyClose(close) });
  }

  private closeIfAmong(guids: string[]): void {
    if (!guids.some((guid) => this.isOwn(guid))) return;
    this.compose.end();
    vent.pub('app:clean:route');
  }
}
