import { App } from '#app/App';
import { vent } from '#base/bus';
import { bareGuid, isSameGuid } from '#base/guid';
import { Locale } from '#locale/Locale';
import { codeOf, wordsOf } from '#service/transport/answer';
import { guardUnload } from '#view/leaving/guardUnload';
import { isInDrafts } from '../leaving/closeScreen';
import type { DraftQueue } from './DraftQueue';
import { INCORRECT_AUTH } from './saveFailure';
import type { SaveMessageRequest } from './saveRequest';

const pending = new Map<string, BackgroundSave>();

/** The unconfirmed save of a draft whose screen has closed. */
export const backgroundSaveOf = (guid: string): BackgroundSave | undefined => pending.get(bareGuid(guid));

/**
 * Saves a draft after its screen has closed, and tries again whenever the connection returns. The text is held in
 * memory only: nothing of a message is stored in the browser.
 */
export class BackgroundSave {
  readonly request: SaveMessageRequest;
  private readonly lifetime = new AbortController();
  private hasWarned = false;

  constructor(readonly queue: DraftQueue) {
    this.request = queue.read();
    queue.read = () => this.request;
    const { messageGuid } = this.request;
    const { signal } = this.lifetime;
    const onDeleted = (guids: string[]) => guids.some((guid) => isSameGuid(guid, messageGuid)) && this.stop();

    pending.set(bareGuid(messageGuid), this);
    guardUnload(() => true, signal);
    window.addEventListener('online', () => this.save(), { signal });
    vent.on('app:resume', this.save, this);
    vent.on('view:message:on:message:bulk:delete:success', onDeleted, this);
    vent.on('view:message:on:message:delete:success', (guid) => onDeleted([guid]), this);
    vent.on('view:compose:unsaved:check', (onUnsaved) => onUnsaved(), this);
    vent.on('session:end', this.stop, this);
    void this.save();
  }

  stop(): void {
    if (this.lifetime.signal.aborted) return;
    pending.delete(bareGuid(this.request.messageGuid));
    this.lifetime.abort();
    vent.destroy(this);
  }

  private async save(): Promise<void> {
    const failure = await this.queue.save();
    if (this.lifetime.signal.aborted) return;
    const { TITLE, TEXT } = Locale.Compose.NOT_SAVED;
    if (!failure) {
      this.stop();
      if (isInDrafts(App.Globals.route ?? {})) vent.pub('refresh:module:list', true);
    } else if (codeOf(failure) === INCORRECT_AUTH) {
      this.stop();
      vent.pub('alert:event', { title: TITLE, text: wordsOf(failure.responseStatus) });
    } else if (!this.hasWarned) {
      this.hasWarned = true;
      vent.pub('alert:event', { title: TITLE, text: TEXT });
    }
  }
}
