import { App } from '#app/App';
import type { RouteOptions, RouteRecord } from '#app/routing/route';
import { type Exit, LeaveCheck } from '#view/leaving/LeaveCheck';
import type { DocumentDraft } from './DocumentDraft';
import { listedDocuments } from './listedDocuments';

export type Action = (draft: DocumentDraft) => unknown;

/** Runs what the user asks for in the wizard, one action at a time, and lets them leave between two actions. */
export class DocumentLeaveCheck extends LeaveCheck {
  private running: Action | undefined;
  /** What the user has asked for meanwhile. Of several wishes, the last one is carried out. */
  private next: (() => void) | undefined;

  constructor(
    private readonly draft: DocumentDraft,
    protected readonly end: () => void,
  ) {
    super();
  }

  get isBusy(): boolean {
    return (this.running ?? this.exit) !== undefined;
  }

  /** An action that is under way already, as after a double click, is not repeated. */
  run(action: Action): void {
    if (this.hasEnded || this.exit || action === this.running) return;
    if (this.running) this.next = () => this.run(action);
    else void this.perform(action);
  }

  private async perform(action: Action): Promise<void> {
    this.running = action;
    this.draft.change({ errorMessage: '' });
    try {
      await action(this.draft);
    } finally {
      this.running = undefined;
    }
    this.draft.change({});
    const { next } = this;
    this.next = undefined;
    next?.();
  }

  protected get hasEnded(): boolean {
    return this.draft.hasEnded;
  }

  protected get isEditing(): boolean {
    return !this.hasEnded && this.draft.wizard.status !== 'complete';
  }

  /** Whether only the folder or the sub-action changes, as when the tracking sheet opens. */
  protected keepsScreen(asked: RouteRecord, { forceChange }: RouteOptions): boolean {
    const current = App.Globals.route ?? {};
    const next = { ...current, ...asked };
    return !forceChange && next.module === current.module && next.action === current.action && !next.guid;
  }

  protected leave(exit: Exit): void {
    if (this.running) {
      this.draft.stopWaiting();
      this.next = () => this.leave(exit);
    } else if (this.hasEnded) exit.go();
    else if (listedDocuments().length > 0) this.ask(exit);
    else {
      this.end();
      exit.go();
    }
  }

  protected override openQuestion(callback: (isToSave: boolean) => void) {
    return super.openQuestion(callback, { hideCloseIcon: true });
  }

  protected async save(): Promise<boolean> {
    return (await this.draft.store()) && this.isEditing;
  }

  protected delete(): Promise<boolean> {
    return this.draft.deleteDraft();
  }
}
