import { html, type TemplateResult } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import type { UserSettings } from '#app/portal/portalSettings';
import { Service } from '#app/portal/Service';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { keepWork, ownName, takeKeptWork } from '#service/session/keptWork';
import { pageOwner } from '#service/session/pageOwner';
import { ServiceUser } from '#service/user/ServiceUser';
import type { UserSettingsChange } from '#service/user/userSettingsChange';
import { type LeaveGuard, setLeaveGuard } from '#view/leaving/leaveGuard';
import { carryOut, tellUndone } from '#view/orders/carryOut';
import { Presenter } from '#view/Presenter';
import { askToConfirm } from '#view/windows/askToConfirm';
import { showFeatureUnavailable } from '../featureUnavailable';
import { changes, type FormValues, isEmpty } from './changes';
import { saveSettings } from './saveSettings';

/** What was typed when the session ended, and what was stored then. */
interface KeptSettings<Values> {
  saved: Values;
  typed: Partial<Values>;
}

/** Connects the toolbar's Save button to the form. */
export const formId = 'account-settings';

/**
 * Base class of the account forms. A form holds only its own fields, as stored (`saved`) and as shown (`edited`), and
 * asks before unsaved changes are left behind.
 */
export abstract class DOZAccount<Values extends FormValues> extends Presenter implements LeaveGuard {
  /** Called when `isSaving` changes. */
  onSavingChange: (() => void) | undefined;
  protected saved = {} as Values;
  protected edited = {} as Values;
  /** The fields of a failed save. The service may have stored them all the same, so the next save sends them again. */
  private unsure: readonly string[] = [];
  protected abstract readonly name: string;
  private saving: Promise<boolean> | undefined;
  private isResetSent = false;
  /** Of several attempts to leave during one save, the last one is carried out. */
  private latestLeave: (() => void) | undefined;

  /** The form's values in the user's record. */
  protected abstract read(user: UserSettings): Values;
  protected abstract fields(): TemplateResult;
  /** For a feature that the portal does not allow: the change that clears what the user still has stored of it. */
  protected resetChange?(user: UserSettings): UserSettingsChange | undefined;

  protected get isAllowed(): boolean {
    return true;
  }

  /** What the service may not hold. */
  private get unsaved(): Partial<Values> {
    return changes(this.saved, this.edited, this.unsure);
  }

  get hasChanges(): boolean {
    return !isEmpty(this.unsaved);
  }

  get isSaving(): boolean {
    return this.saving !== undefined;
  }

  override mount(): void {
    const removeGuard = setLeaveGuard(this);
    this.stops.push(removeGuard);
    vent.on('session:end', removeGuard, this);
    vent.on('usersettings', this.refill, this);
    vent.on('portal:permissions:update', this.refill, this);
    this.refill();
    // what was saved since, as on another device, is newer
    for (const kept of takeKeptWork('settings', this.keptName) as Array<KeptSettings<Values>>)
      if (kept.saved) this.edited = { ...this.edited, ...kept.typed, ...changes(kept.saved, this.saved) };
    super.mount();
  }

  /** Takes the stored values, except into the fields that the user has changed. */
  private refill(): void {
    const user = ServiceUser.Data.settings ?? {};
    const typed = this.unsaved;
    this.saved = this.read(user);
    this.edited = { ...this.saved, ...typed };
    this.update();
    this.resetIfNotAllowed(user);
  }

  private resetIfNotAllowed(user: UserSettings): void {
    if (this.isAllowed || this.isResetSent || !arePortalSettingsCurrent()) return;
    const change = this.resetChange?.(user);
    if (!change) return;
    this.isResetSent = true;
    void saveSettings(change);
  }

  protected edit(values: Partial<Values>): void {
    this.edited = { ...this.edited, ...values };
    this.update();
  }

  // --- Saving ---

  /** Resolves with whether the values are stored. A call during a save joins that save. */
  onAccountSettingSave(): Promise<boolean> {
    if (!this.saving) {
      this.saving = this.save().finally(() => {
        this.saving = undefined;
        this.onSavingChange?.();
      });
      this.onSavingChange?.();
    }
    return this.saving;
  }

  private async save(): Promise<boolean> {
    if (!this.validate()) return false;
    const { edited: submitted, unsaved } = this;
    const isStored = await this.store(unsaved);
    this.unsure = isStored ? [] : Object.keys(unsaved);
    if (!isStored) return false;
    // show the values as they were stored, but keep what was typed during the request
    const typedSince = changes(submitted, this.edited);
    this.saved = this.read(ServiceUser.Data.settings ?? {});
    this.edited = this.saved;
    this.edit(typedSince);
    return true;
  }

  /** Tells the user what is wrong, if anything. */
  protected validate(): boolean {
    if (!this.isAllowed) showFeatureUnavailable();
    return this.isAllowed;
  }

  /** By default, the names of the fields are the keys of the request. */
  protected async store(changed: Partial<Values>): Promise<boolean> {
    return isEmpty(changed) || this.send(changed);
  }

  protected async send(change: UserSettingsChange): Promise<boolean> {
    const order = { kind: 'settings' } as const;
    const answer = await carryOut(order, () => saveSettings(change));
    if (answer.responseStatus) {
      tellUndone(order, answer);
      return false;
    }
    await this.onSaved(change);
    vent.pub('alert:event', { title: Locale.Account.SETTINGS_UPDATED });
    return true;
  }

  /** Runs after an accepted save, before the success alert. */
  protected onSaved(_change: UserSettingsChange): void | Promise<void> {}

  // --- Leaving ---

  /** Portals can share the browser's storage. */
  private get keptName(): string {
    return `settings ${this.name} ${pageOwner.portal ?? ''}`;
  }

  /** The form shows it again when the same user next opens it, except in fields that were saved since. */
  saveLast(): Promise<boolean> | undefined {
    const kept: KeptSettings<Values> = { saved: this.saved, typed: this.unsaved };
    if (this.hasChanges) keepWork(ownName(this.keptName), kept, 'settings');
    return this.saving;
  }

  async confirmLeave(leave: () => void): Promise<void> {
    this.latestLeave = leave;
    const isWanted = () => this.isMounted && this.latestLeave === leave;
    // a loop, because the user can go on typing during a save
    while (isWanted() && this.hasChanges) {
      if (!(await (this.saving ?? this.saveOrDiscard()))) return;
    }
    if (isWanted()) leave();
  }

  /** Resolves with false if the user chose to save and that failed. */
  private async saveOrDiscard(): Promise<boolean> {
    if (!this.isAllowed) showFeatureUnavailable();
    else if (await askToSave(this)) return this.onAccountSettingSave();
    this.unsure = [];
    this.edit(this.saved);
    return true;
  }

  // --- Rendering ---

  protected template() {
    const onSubmit = (event: Event) => {
      event.preventDefault();
      void this.onAccountSettingSave();
    };
    return html`
      <form id=${formId} class="DOZ-Account sub-module sub-module-${this.name}" novalidate @submit=${onSubmit}>
        ${this.fields()}
      </form>`;
  }

  /** The listener that copies a text field's or a select's value into `edited`. */
  protected onInput({ target }: Event): void {
    const { name, value } = target as HTMLInputElement;
    this.edit({ [name]: value } as Partial<Values>);
  }

  protected checkbox(name: keyof Values & string, label: string): TemplateResult {
    const isOn = Boolean(this.edited[name]);
    const toggle = () => this.edit({ [name]: !isOn } as Partial<Values>);
    return html`
      <label class="checkbox-row">
        <input class="checkbox" type="checkbox" name=${name} .checked=${live(isOn)} @change=${toggle}>${label}
      </label>`;
  }
}

/** False for missing settings, with which every feature looks switched off, and for those that an earlier run stored. */
function arePortalSettingsCurrent(): boolean {
  const settings = Service.getData('settings');
  return settings ? (settings.timestamp ?? Date.now()) >= performance.timeOrigin : false;
}

function askToSave(owner: object): Promise<boolean> {
  const { TITLE, TEXT, CONFIRM_TEXT, CANCEL_TEXT } = Locale.SettingsList.UPDATING;
  return askToConfirm({ title: TITLE, text: TEXT, confirmText: CONFIRM_TEXT, cancelText: CANCEL_TEXT, owner });
}
