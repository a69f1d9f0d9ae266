import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { type Failure, serviceErrorText } from '#service/transport/answer';
import type { LeaveGuard } from '#view/leaving/leaveGuard';

interface Edited {
  readonly isChanged: boolean;
  /** Set while a start saves the changes, and checks what the page shows. */
  readonly checking: Promise<unknown> | undefined;
  /** Resolves with the failure, if there is one, and tells nobody. */
  trySave(): Promise<Failure | undefined>;
  saveLast(): Promise<void>;
}

/** Holds back a route change or a sign-out until the changes are saved, or the user gives them up. */
export class SaveOnLeave implements LeaveGuard {
  isGivenUp = false;
  /** Set while a save is under way. Of several requests to leave, the newest is followed. */
  private leave: (() => void) | undefined;

  constructor(private readonly page: Edited) {}

  get hasChanges(): boolean {
    return this.page.checking !== undefined || (!this.isGivenUp && this.page.isChanged);
  }

  saveLast(): Promise<void> | undefined {
    return this.hasChanges ? this.page.saveLast() : undefined;
  }

  async confirmLeave(newest: () => void): Promise<void> {
    const isSaving = this.leave !== undefined;
    this.leave = newest;
    if (isSaving) return;
    await this.page.checking;
    let failure: Failure | undefined;
    // what is typed during a save is saved too
    while (!failure && this.hasChanges) failure = await this.page.trySave();
    const { leave } = this;
    this.leave = undefined;
    if (failure) this.offerToGiveUp(failure, leave);
    else leave();
  }

  private offerToGiveUp({ responseStatus }: Failure, leave: () => void): void {
    vent.pub('confirm:event', {
      title: Locale.Compose.NOT_SAVED.TITLE,
      text: `${serviceErrorText(responseStatus)}\n\n${Locale.ECAMPAIGN.LEAVE_UNSAVED}`.trim(),
      owner: this,
      callback: (isConfirmed) => {
        this.isGivenUp = isConfirmed;
        if (isConfirmed) leave();
      },
    });
  }
}
