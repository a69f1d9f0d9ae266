import { enterRequest } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { codeOf, type Failure, failure, wordsOf } from '#service/transport/answer';
import { setLeaveGuard } from '#view/leaving/leaveGuard';
import { tellRefusal } from '#view/onRefusal';
import { showNotice } from '../notices';
import { type Campaign, isCampaignStarted } from '../store/Campaign';
import { createCampaign, getCampaign, readCampaign } from '../store/campaignActions';
import { openCampaign, resetCampaign } from '../store/campaignSlice';
import { CampaignSaver, type Details, type TemplateContent, templateOptions } from './CampaignSaver';
import { setSheetLoading, sheetOptions, showInSheet } from './campaignSheet';
import { keepCampaign, saveKeptCampaigns } from './keptCampaigns';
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
export class CampaignPage {
  readonly state: PageState = { phase: 'loading', hasTemplate: false };
  /**
   * Filled when the campaign is read, and again when it turns out to be started. The body is in the editor, and the
   * options are in the sheet.
   */
  readonly fields = { name: '', description: '', subject: '' };
  /** Check this after every `await`. */
  isClosed = false;
  /** The last start, with its save. */
  starting: Promise<unknown> = Promise.resolve();
  private saver: CampaignSaver | undefined;
  private readTemplate: (() => TemplateContent) | undefined;
  /** The name that is saved in place of one that is too short. */
  private storedName = '';
  private readonly autoSaveTimer = setInterval(() => this.autoSave(), autoSaveInterval);
  private readonly saveOnLeave = new SaveOnLeave(this);
  private readonly removeLeaveGuard = setLeaveGuard(this.saveOnLeave);
  /** One follows the other, so that a check for another window's start never meets the page's own. */
  private lastSave: Promise<Failure | undefined> = Promise.resolve(undefined);
  private toldFailureCode: number | undefined;

  constructor(private readonly screen: CampaignScreen) {}

  get campaign(): Campaign {
    return openCampaign();
  }

  get flags() {
    return flagsOf(this.state.phase, this.campaign);
  }

  /** Whether something typed is not saved. A new campaign is, once Continue would create it. */
  get isChanged(): boolean {
    if (this.isClosed || this.flags.isReadOnly) return false;
    return this.saver?.isChanged ?? (mayCreateCampaigns() && isValidName(this.fields.name));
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
    this.change({ error: undefined });
    await Promise.all([savedOnExit, saveKeptCampaigns()]);
    const read = await getCampaign(guid);
    if (this.isClosed) return;
    setSheetLoading(false);
    if (read.responseStatus) {
      this.change({ phase: this.saver ? 'open' : 'failed', error: problemText(read) });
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

  private async create(): Promise<Failure | undefined> {
    this.change({ phase: 'creating' });
    const { name, description } = this.fields;
    const created = await createCampaign({ name, description });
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
    this.lastSave = this.lastSave.then(() => (this.saver ? this.saveChanges(this.saver) : this.create()));
    return this.lastSave;
  }

  private async saveChanges(saver: CampaignSaver): Promise<Failure | undefined> {
    this.change({ saveState: 'saving' });
    const failure = (await this.checkUnsent(saver.guid)) ?? (await saver.save());
    this.change({ saveState: failure ? undefined : 'saved' });
    return failure;
  }

  /** Without a valid session, the last save waits for the next one. */
  async saveLast(): Promise<void> {
    const { guid, message } = this.campaign;
    const template = this.readTemplate && message && { messageGuid: message.guid, ...this.readTemplate() };
    const kept = { guid, details: this.details(), template };
    if (!(await this.trySave())) return;
    keepCampaign(kept);
    this.saveOnLeave.isGivenUp = true;
  }

  /** If another window has started the campaign, a save would change what it shows as sent. */
  private async checkUnsent(guid: string): Promise<Failure | undefined> {
    const stored = await readCampaign(guid);
    if (stored.responseStatus) return stored;
    if (!isCampaignStarted(stored)) return undefined;
    if (!this.isClosed) await this.load(guid);
    return failure('started', Locale.ECAMPAIGN.IS_COMPLETED.START_MESSAGE);
  }

  /** Ends the visit. What was typed since the last save is saved. */
  close(): void {
    const isUnsaved = this.flags.isEditing && this.saveOnLeave.hasChanges;
    // a save that is still to come must not read the sheet of the next screen
    const last = this.readTemplate?.();
    if (last) this.readTemplate = () => last;
    this.isClosed = true;
    vent.destroy(this);
    clearInterval(this.autoSaveTimer);
    this.removeLeaveGuard();
    const saved = isUnsaved ? this.save() : this.starting;
    savedOnExit = enterRequest(saved);
  }

  private autoSave(): void {
    const isDue = this.saver && this.flags.isEditing && this.state.saveState !== 'saving';
    if (isDue && this.checkName() && this.isChanged) void this.save({ isAuto: true });
  }

  private fillDetails(): void {
    if (this.saver && !this.flags.isReadOnly) return;
    const { guid = '', name = '', description = '' } = this.campaign;
    Object.assign(this.fields, { name, description });
    this.storedName = name;
    this.saver ??= new CampaignSaver(guid, () => this.details());
  }

  private details(): Details {
    const { name, description } = this.fields;
    if (!this.isClosed) this.storedName = this.campaign.name ?? '';
    return { name: isValidName(name) ? name : this.storedName, description };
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
    if (!isFirst) {
      showInSheet(template, isReadOnly);
      return;
    }

    // The stored options count as saved, so that whatever else the sheet shows is a change.
    const stored = templateOptions(template.messageOptions, template.expiryDate);
    const content = (options = stored) => ({ subject: this.fields.subject, body: this.screen.getBody(), options });
    this.readTemplate = content;
    this.saver?.addTemplate(template.guid, () => this.readTemplate!());
    vent.pub('init:trackleaf:view');
    showInSheet(template, isReadOnly);
    this.readTemplate = () => content(sheetOptions());
  }
}

const problemText = ({ responseStatus }: Failure) => wordsOf(responseStatus) || Locale.ViewMessage.PROBLEM.TEXT;
