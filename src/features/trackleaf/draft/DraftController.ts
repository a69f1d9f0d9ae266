/*
 * Turns bus events into changes of the one draft on the sheet. A compose or campaign record either
 * completes the open draft or begins a new one, then fills in its guid and options and lets held
 * work run. Files chosen earlier wait in the draft, so the guid has to be set before the waiting
 * work is started. Options are answered from the draft on request, and file events are passed on
 * to the helpers for adding, listing and linking.
 */
import { App } from '#app/App';
import { currentMailbox } from '#app/routing/currentRoute';
import { vent } from '#base/bus';
import { isSameGuid } from '#base/guid';
import { throttle } from '#base/throttle';
import type { ComposeCreateResult, ComposeOptions } from '#model/messages/ComposeOptions';
import type { MessageAnswer } from '#service/messages/MessageRecord';
import type { Sheet } from '../Sheet';
import { currentViewer } from '../viewer';
import { addFiles, addSharedFiles, chooseFiles } from './addFiles';
import { startOptions } from './composeOptions';
import { doCheckLinkAttachment, doCheckLinkAttachments } from './linkFiles';
import { listDraftFiles } from './listDraftFiles';
import { SecureMode } from './SecureMode';
import type { SheetDraft } from './SheetDraft';

/** Keeps the sheet's draft for the compose and campaign screens. Every event is handled inside its publish. */
export class DraftController {
  /**
   * The third argument names the owner of each handler. The methods are passed unbound and read
   * this.sheet, so they depend on it, and destroy uses it to remove them together.
   */
  constructor(private readonly sheet: Sheet) {
    vent.on('create:trackleaf:compose', this.createCompose, this);
    vent.on('set:trackleaf:message:compose:options', this.setMessageComposeOptions, this);
    vent.on('set:trackleaf:campaign:compose:options', this.setCampaignComposeOptions, this);
    vent.on('set:upload:message:guid', this.takeGuid, this);
    vent.on('get:trackleaf:options', this.getComposeOptions, this);
    vent.on('view:trackleaf:module:get:compose:options', this.getComposeOptions, this);
    vent.on('set:trackleaf:basic:compose:options', (isSecure) => sheet.draft?.mode.set(isSecure), this);
    vent.on('view:trackleaf:module:set:basic:compose', (isSecure) => sheet.draft?.mode.set(isSecure), this);

    vent.on('view:trackleaf:module:trigger:attachment', () => chooseFiles(sheet, 'FILE'), this);
    vent.on('view:trackleaf:module:trigger:esignature', () => chooseFiles(sheet, 'ESIGNATURE'), this);
    vent.on('add:attachment:filelist', (files) => addFiles(sheet, files, 'FILE'), this);
    vent.on('add:esignature:filelist', (files) => addFiles(sheet, files, 'ESIGNATURE'), this);
    vent.on('attachment:moved', () => sheet.fold('ESIGNATURE', false), this);
    vent.on('add:attachment:from:app', () => addSharedFiles(sheet), this);
    vent.on('view:trackleaf:module:list:attachments', (...listing) => listDraftFiles(sheet, ...listing), this);
    vent.on('do:link:attachment', (tick) => doCheckLinkAttachment(sheet, tick), this);
    vent.on('link:attachments', () => doCheckLinkAttachments(sheet), this);
  }

  destroy(): void {
    vent.destroy(this);
  }

  /**
   * While a mailbox draft is turning secure, a new one would lose the files and choices it holds,
   * so the event is ignored.
   */
  private createCompose(): void {
    if (!this.sheet.openDraft?.mode.isTurningSecure) this.begin('compose');
  }

  private setMessageComposeOptions(record: ComposeCreateResult): void {
    const { action, outlook, google, isNewer } = record;
    // The record may say false for no guid or no parent; both become undefined.
    const guid = record.guid || undefined;
    const parent = record.data || undefined;
    // A reopened reply can have the action newDraftMessage, so the parent counts too: its action
    // replyAll, or a parentGuid, makes this a composeMessage.
    const kind = isAnswer(action) || isAnswer(parent?.action) || parent?.parentGuid ? 'composeMessage' : 'compose';
    const draft = this.draftFor(kind, guid);
    // The record's flags win, Google first; without one the draft keeps the mailbox it began with.
    const mailbox = (google && 'google') || (outlook && 'outlook') || draft.mailbox;
    Object.assign(draft, { action, guid, parent, mailbox, date: parent?.date ?? draft.date });
    // Options the user switched survive unless the record is newer. The basic mode is kept in
    // either case, since changing it is the job of draft.mode.
    if (!draft.isSwitched || isNewer) draft.options = { ...optionsOf(record, kind), basic: draft.options.basic };
    this.sheet.setLoading(false);
    this.sheet.changed();
    // This also reaches takeGuid, which returns at once because the guid was assigned above.
    if (guid) vent.pub('set:upload:message:guid', guid);
    draft.mode.runWaiting();
    addSharedFiles(this.sheet);
  }

  private setCampaignComposeOptions(template: MessageAnswer): void {
    const { sheet } = this;
    const { guid, messageOptions, expiryDate, date, attachments } = template;
    const draft = this.draftFor('compose', guid);
    Object.assign(draft, { guid, parent: template, date: date ?? draft.date });
    // A template's options don't overwrite what the user has already switched.
    if (!draft.isSwitched) draft.options = startOptions(App.portalPermissionsManager, messageOptions, expiryDate);
    if (guid) vent.pub('set:upload:message:guid', guid);
    // what will be sent stays in view
    sheet.fold('FILE', !attachments?.length);
    sheet.fold('ESIGNATURE', true);
    if (attachments) listDraftFiles(sheet, attachments, 'message');
    sheet.setLoading(false);
    draft.mode.runWaiting();
  }

  /** A draft that began without a record learns its guid when the uploads do. */
  private takeGuid(guid: string): void {
    // A draft that has its guid is left alone, so a later upload can't redirect it to another
    // message.
    const draft = this.sheet.openDraft;
    if (!draft || draft.guid) return;
    draft.guid = guid;
    // after the upload engine, which hears the same event
    queueMicrotask(() => draft.mode.runWaiting());
  }

  private getComposeOptions(answer: (options: ComposeOptions) => void): void {
    // Reads draft rather than openDraft, so the options are still found while a previewed file
    // covers the compose view. Without any draft the portal's defaults are answered.
    const { kind = 'compose', options = startOptions(App.portalPermissionsManager) } = this.sheet.draft ?? {};
    // A guest's new message is reported as tracked with shared tracking, whatever the draft says;
    // answers keep their own values.
    const isAlwaysTracked = kind === 'compose' && currentViewer().isGuest;
    // The answer is a new object, so setting an option on it leaves the draft unchanged.
    answer({ ...options, ...(isAlwaysTracked && { allowTracking: true, shareTracking: true }) });
  }

  /** The open draft if the record completes it, else a new one. */
  private draftFor(kind: SheetDraft['kind'], guid: string | undefined): SheetDraft {
    // The kind must match too. An open draft without a guid accepts any record of its kind; one
    // with guid d1 accepts d1 but not d2, which begins a new draft.
    const open = this.sheet.openDraft;
    return open?.kind === kind && (!open.guid || isSameGuid(open.guid, guid)) ? open : this.begin(kind);
  }

  private begin(kind: SheetDraft['kind']): SheetDraft {
    const draft = {
      kind,
      action: 'new',
      options: startOptions(App.portalPermissionsManager),
      date: new Date().toISOString(),
      mailbox: currentMailbox(),
      links: new Map<string, boolean>(),
      linkInTurn: throttle(),
    } as SheetDraft;
    // The mode needs the finished draft object, hence the cast above and this later assignment.
    draft.mode = new SecureMode(this.sheet, draft);
    // Set before the events and show below, so that whatever they trigger finds the new draft
    // instead of the previous one.
    this.sheet.draft = draft;
    if (kind === 'compose') vent.pub('clear:attachments');
    this.sheet.show({ kind });
    vent.pub('view:compose:check:esignature:feature');
    return draft;
  }
}

/**
 * Compares in lower case, so replyAll matches; a missing action counts as no answer.
 */
const isAnswer = (action = '') => ['reply', 'replyall', 'forward'].includes(action.toLowerCase());

/** An answer reports no expiry: the compose screen sends its parent's by itself. */
function optionsOf({ securityOptions, data }: ComposeCreateResult, kind: SheetDraft['kind']): ComposeOptions {
  const permissions = App.portalPermissionsManager;
  // The record has false when nothing is stored.
  const stored = securityOptions || {};
  if (kind === 'compose') return startOptions(permissions, stored, data ? data.expiryDate : undefined);
  // Stored values come last and win: tracking is off for an answer unless its stored options turn
  // it on.
  return startOptions(permissions, { allowTracking: false, shareTracking: false, ...stored });
}
