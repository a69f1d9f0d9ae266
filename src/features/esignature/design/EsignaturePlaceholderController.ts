import { App } from '#app/App';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { tellRefusal } from '#view/onRefusal';
import { type Design, type DesignedDocument, emptyDesign } from './Design';
import { DesignSaver, isKept, readDesign, storeKeptDesigns } from './storeDesign';

export interface DesignOptions extends DesignedDocument {
  signal: AbortSignal;
  onChange(): void;
}

/** Loads, holds and saves the design of one document. */
export class EsignaturePlaceholderController {
  design = emptyDesign;
  /** Until "ready", nothing can be changed or saved: a save would erase what could not be loaded. */
  status: 'loading' | 'failed' | 'ready' = 'loading';
  private saver: DesignSaver | undefined;
  /** The last save. The next one waits for it. */
  saving = Promise.resolve(false);
  private isSaving = false;

  constructor(private readonly options: DesignOptions) {
    options.signal.addEventListener('abort', () => this.isSaving && vent.pub('hide:main:page:loader'));
  }

  async load(): Promise<void> {
    const { options } = this;
    this.status = 'loading';
    options.onChange();
    await storeKeptDesigns();
    const stored = await readDesign(options, options.signal);
    if (stored.responseStatus || isKept(options.guid)) this.status = 'failed';
    else {
      // a copy, so that a save without a change stores what the loading has corrected
      this.design = { ...stored };
      this.saver = new DesignSaver(this, options, stored);
      this.status = 'ready';
    }
    options.onChange();
  }

  /** Applies a change by the user. */
  change(changes: Partial<Design>): void {
    if (this.status !== 'ready') return;
    this.design = { ...this.design, ...changes };
    App.isEsignDesignChanges = true;
    this.options.onChange();
  }

  hideHint(): void {
    this.design = { ...this.design, hint: false };
    this.options.onChange();
  }

  toggleSigningOrder(): void {
    const { levels, firstLevels } = this.design;
    this.change({ levels: !levels && (this.saver?.loaded.levels || firstLevels) });
  }

  /** Resolves with whether the service has stored both the signatures and the QR position, as they are now. */
  save(): Promise<boolean> {
    this.saving = this.saving.then(() => this.store());
    return this.saving;
  }

  /** When the session ends, the design is stored now or, if that fails, at the next sign-in. */
  async saveLast(): Promise<void> {
    if (!App.isEsignDesignChanges) return;
    const release = this.saver?.keep();
    if (await this.save()) release?.();
  }

  private async store(): Promise<boolean> {
    if (!this.saver) return false;
    if (this.saver.isChanged) {
      this.isSaving = true;
      vent.pub('show:main:page:loader', Locale.ESIGNATURE.DESIGN.PLACEHOLDERS_SAVING_MESSAGE);
      const failure = await this.saver.save(this.options.signal);
      this.isSaving = false;
      vent.pub('hide:main:page:loader');
      this.options.onChange();
      if (failure) tellRefusal(failure.responseStatus);
      if (failure) return false;
    }
    // The keyboard still works under the loader, so the design may have changed meanwhile.
    if (!this.saver.isChanged) App.isEsignDesignChanges = false;
    return true;
  }
}
