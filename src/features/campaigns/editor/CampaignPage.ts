import { App } from '#app/App';
import { enterRequest } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { fileChangesOf } from '#model/files/FileChanges';
import { forgetPlace } from '#service/session/place';
import { type Answer, codeOf, type Failure, failure, hasAnswered, serviceErrorText } from '#service/transport/answer';
import { asAnswer } from '#service/transport/parseAnswer';
import { setLeaveGuard } from '#view/leaving/leaveGuard';
import { tellRefusal } from '#view/onRefusal';
import { showNotice } from '../notices';
import type { Campaign } from '../store/Campaign';
import { createCampaign, createOnce, getCampaign } from '../store/campaignActions';
import { openCampaign, resetCampaign } from '../store/campaignSlice';
import {
  CampaignSaver,
  type Content,
  type Editable,
  letterOf,
  STARTED,
  tellChangedElsewhere,
  templateOptions,
} from './CampaignSaver';
import { setSheetLoading, sheetOptions, showInSheet, showsFilesOf } from './campaignSheet';
import { isKept, keepCampaign, saveKeptCampaigns } from './keptCampaigns';
import { mayCreateCampaigns, openCreated } from './newCampaign';
import { flagsOf, isValidName, type Phase } from './pageRules';
import { SaveOnLeave } from './SaveOnLeave';

export interface CampaignScreen {
  update(): void;
  showBody(body: string, isReadOnly: boolean): void;
  getBody(): string;
}

interface PageState {
  phase: Phase;
  saveState?: 'saving' | 'saved';
  /** The text of the error banner. */
  error?: string;
  /** The template has been read, and subject and body are filled in. */
  hasTemplate: boolean;
}

const autoSaveInterval = 10_000;

/** The last save or start of the page that was left. The next page waits for it, since it may show the same campaign. */
let savedOnExit: Promise<unknown> = Promise.resolve();

/** One visit to a campaign: what the user has typed, and the reading, creating and saving of it. */
export class CampaignPage implements Editable {
  readonly state: PageState = { phase: 'loading', hasTemplate: false };
  /**
   * Filled when the campaign is read, and again when it turns out to be started. The body is in the editor, and the
   * options are in the sheet.
   */
  readonly fields = { name: '', description: '', subject: '' };
  /** Check this after every `await`. */
  isClosed = false;
  /** Set while a start still saves and checks what the page shows. */
  checking: Promise<unknown> | undefined;
  /** The last start, with its save. */
  starting: Promise<unknown> = Promise.resolve();
  private saver: CampaignSaver | undefined;
  /** What the page showed when it was closed. */
  private last: Content | undefined;
  private readonly autoSaveTimer = setInterval(() => this.autoSave(), autoSaveInterval);
  private readonly saveOnLeave = new SaveOnLeave(this);
  private readonly removeLeaveGuard = setLeaveGuard(this.saveOnLeave);
  /** One follows the other, so that what this page has saved never counts as another window's. */
  private lastSave: Promise<Failure | undefined> = Promise.resolve(undefined);
  private toldFailureCode: number | undefined;

  constructor(private readonly screen: CampaignScreen) {}

  get campaign(): Campaign {
    return openCampaign();
  }

  get flags() {
    return flagsOf(this.state.phase, this.campaign);
  }

  /** Whether something typed is not saved. */
  get isChanged(): boolean {
    if (this.isClosed || this.flags.isReadOnly) return false;
    const { name, description } = this.fields;
    return this.saver?.isChanged ?? (mayCreateCampaigns() && (isValidName(name) || description.trim() !== ''));
  }

  change(changes: Partial<PageState>): void {
    Object.assign(this.state, changes);
    if (!this.isClosed) this.screen.update();
  }

  /** Without a guid, begins a new campaign. */
  async open(guid?: string): Promise<void> {
    resetCampaign(guid);
    if (guid) return this.load(guid);
    setSheetLoading(false);
    this.change({ phase: 'open' });
  }

  /** Reads the campaign, and fills in what has not been filled in yet. */
  async load(guid: string): Promise<void> {
    setSheetLoading(true);
    this.change({ phase: this.saver ? this.state.phase : 'loading', error: undefined });
    await Promise.all([savedOnExit, saveKeptCampaigns()]);
    const read = await getCampaign(guid);
    if (this.isClosed) return;
    setSheetLoading(false);
    if (read.responseStatus || isKept(guid)) {
      this.change(this.saver ? { phase: 'open', error: problemText(read) } : { phase: 'failed' });
      return;
    }
    const { templateFailure } = read;
    this.fillDetails();
    this.change({ phase: 'open', error: templateFailure && problemText(templateFailure) });
    if (!templateFailure || this.state.hasTemplate) this.fillTemplate();
  }

  async onContinueClicked(): Promise<void> {
    if (!mayCreateCampaigns()) return showNotice(Locale.ECAMPAIGN.DISABLED);
    if (this.state.phase !== 'open' || !this.checkName()) return;
    const failure = await this.trySave();
    if (failure) tellRefusal(failure.responseStatus);
  }

  private async create(last?: Failure): Promise<Failure | undefined> {
    const { name, description } = this.fields;
    if (!isValidName(name)) return failure('name', Locale.ECAMPAIGN.CAMPAIGN_NAME_ERROR.MESSAGE);
    this.change({ phase: 'creating' });
    const create = last && !hasAnswered(last) ? createOnce : createCampaign;
    const created = await create({ name, description });
    if (created.responseStatus) {
      this.change({ phase: 'open' });
      return created;
    }
    if (this.isClosed) return undefined;
    openCreated(created, { name, description });
    this.fillDetails();
    this.change({ phase: 'open' });
    this.fillTemplate();
    return undefined;
  }

  /** Shows the name alert if the name is too short. */
  checkName(): boolean {
    if (isValidName(this.fields.name)) return true;
    showNotice(Locale.ECAMPAIGN.CAMPAIGN_NAME_ERROR);
    return false;
  }

  /** Resolves with whether the service holds what the page shows. An auto-save does not repeat a refusal. */
  async save({ isAuto = false } = {}): Promise<boolean> {
    const failure = await this.trySave();
    const code = failure && codeOf(failure);
    if (failure && !(isAuto && code === this.toldFailureCode))
      tellRefusal(failure.responseStatus, { offlineBar: isAuto });
    this.toldFailureCode = code;
    return !failure;
  }

  trySave(): Promise<Failure | undefined> {
    // the user has stayed after all
    this.saveOnLeave.isGivenUp = false;
    this.lastSave = this.lastSave
      .then((last) => (this.saver ? this.saveChanges(this.saver) : this.create(last)))
      .catch((error) => failure(0, `${error}`));
    return this.lastSave;
  }

  private async saveChanges(saver: CampaignSaver): Promise<Failure | undefined> {
    this.change({ saveState: 'saving' });
    const failure = await saver.save();
    this.change({ saveState: failure ? undefined : 'saved' });
    if (failure?.responseStatus.errorCode === STARTED && !this.isClosed) await this.load(this.campaign.guid!);
    return failure;
  }

  /**
   * Saves before a start. Resolves with whether the service then holds what the page has shown; otherwise the user has
   * been told, and the page shows what is stored.
   */
  async saveAsShown(): Promise<boolean> {
    const shown = JSON.stringify(this.read());
    if (!(await fileChangesOf(this.campaign.message?.guid).settled())) return false;
    // the second time, there is nothing to be saved, but another window may have done so meanwhile
    const isSaved = (!this.isChanged || (await this.save())) && (await this.save());
    if (!isSaved) return false;
    const template = this.campaign.message!;
    const hasSameFiles = showsFilesOf(template);
    if (hasSameFiles && JSON.stringify(this.read()) === shown) return true;
    if (!hasSameFiles) showInSheet(template, false);
    tellChangedElsewhere(this.fields.name);
    return false;
  }

  /** What can't be saved now is saved in the next session. */
  async saveLast(): Promise<void> {
    const release = keepCampaign(this.saver?.kept ?? { content: this.read() });
    if (await this.trySave()) this.saveOnLeave.isGivenUp = true;
    else release();
  }

  /** Ends the visit. What was typed since the last save is saved. */
  close(): void {
    const isUnsaved = this.flags.isEditing && this.saveOnLeave.hasChanges;
    // a save that is still to come must not read the sheet of the next screen
    this.last = this.read();
    this.isClosed = true;
    vent.destroy(this);
    if (!App.isBetweenSessions) forgetPlace();
    clearInterval(this.autoSaveTimer);
    this.removeLeaveGuard();
    const saved = isUnsaved ? this.save() : this.starting;
    savedOnExit = enterRequest(saved);
  }

  private autoSave(): void {
    const isDue = this.saver && this.flags.isEditing && this.state.saveState !== 'saving';
    // what others remove from it later is not to come back
    const isNeeded = this.isChanged || this.saver?.isUnread;
    if (isDue && this.checkName() && isNeeded) void this.save({ isAuto: true });
  }

  read(): Content {
    if (this.last) return this.last;
    const { name, description, subject } = this.fields;
    const details = { name: isValidName(name) ? name : (this.campaign.name ?? ''), description };
    if (!this.state.hasTemplate) return details;
    const { message } = this.campaign;
    const options = sheetOptions() ?? templateOptions(message?.messageOptions, message?.expiryDate);
    return { ...details, subject, body: this.screen.getBody(), ...options };
  }

  show(taken: Partial<Content>): void {
    if (this.last) {
      this.last = { ...this.last, ...taken };
      return;
    }
    const { name, description, subject, body, ...options } = { ...this.fields, ...taken };
    Object.assign(this.fields, { name, description, subject });
    if (body !== undefined) this.screen.showBody(body, false);
    if (Object.keys(options).length > 0) {
      const { expiryDate, ...messageOptions } = { ...sheetOptions(), ...options };
      showInSheet({ ...this.campaign.message!, messageOptions: asAnswer(messageOptions), expiryDate }, false);
    }
    this.change({});
  }

  private fillDetails(): void {
    if (this.saver && !this.flags.isReadOnly) return;
    const { guid = '', name = '', description = '' } = this.campaign;
    Object.assign(this.fields, { name, description });
    this.saver ??= new CampaignSaver(this, guid, { name, description });
  }

  private fillTemplate(): void {
    const template = this.campaign.message!;
    const { isReadOnly } = this.flags;
    const isFirst = !this.state.hasTemplate;
    if (isFirst || isReadOnly) {
      this.fields.subject = template.subject ?? '';
      this.change({ hasTemplate: true });
      this.screen.showBody(template.body ?? '', isReadOnly);
    }
    if (isFirst) {
      // the stored options count as saved, so that whatever else the sheet shows is a change
      this.saver?.addTemplate(template.guid, { ...letterOf(template), body: this.screen.getBody() });
      vent.pub('init:trackleaf:view');
    }
    showInSheet(template, isReadOnly);
  }
}

const problemText = ({ responseStatus }: Answer<object>) =>
  (responseStatus && serviceErrorText(responseStatus)) || Locale.ViewMessage.PROBLEM.TEXT;
