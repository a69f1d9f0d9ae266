import { App } from '#app/App';
import { enterWork } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { bareGuid, isSameGuid } from '#base/guid';
import { fill } from '#base/html/markup';
import { withPicturesOf } from '#base/html/pictures';
import { whileLocked } from '#base/whileLocked';
import { Locale } from '#locale/Locale';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import {
  hasKeptWork,
  keepAtPageEnd,
  keepWork,
  leftWork,
  ownName,
  releaseWork,
  takeKeptWork,
} from '#service/session/keptWork';
import { type Failure, isSettled, serviceErrorText } from '#service/transport/answer';
import { askRenewing } from '#service/transport/ask';
import { DraftQueue, type KeptDraft } from '#widgets/drafts/DraftQueue';
import { bodyOf, type SaveMessageRequest } from '#widgets/drafts/SaveMessageRequest';
import { isInDrafts } from '../leaving/closeScreen';
import { isDraftLost } from './saveFailure';

/** Milliseconds between two attempts. A save can also fail while the connection stands, and nothing then tells of its return. */
const retryDelay = 20_000;

const pending = new Map<string, BackgroundSave>();

/** The unconfirmed save of a draft whose screen has closed. */
export const backgroundSaveOf = (guid: string): BackgroundSave | undefined => pending.get(bareGuid(guid));

let saving = Promise.resolve();

/**
 * Begins to save what was still unconfirmed when the user's last session or page ended. Two tabs may have kept the same
 * draft: the second version waits until the first is stored, and is merged with it.
 */
export function saveKeptDrafts(): Promise<void> {
  saving = saving.then(async () => {
    if (hasKeptWork('message')) await whileLocked('kept drafts', saveAll);
  });
  return saving;
}

async function saveAll(): Promise<void> {
  for (const { name, work } of await leftWork('message')) {
    const { messageGuid } = work as KeptDraft;
    await backgroundSaveOf(messageGuid)?.save();
    if (App.isBetweenSessions || backgroundSaveOf(messageGuid)) continue;
    for (const kept of takeKeptWork('message', name) as KeptDraft[])
      void new BackgroundSave(DraftQueue.resume(kept)).save();
  }
}

/**
 * Saves a draft after its screen has closed, and tries again until that works. The text is held in memory only, until the
 * session ends.
 */
export class BackgroundSave {
  private readonly lifetime = new AbortController();
  private hasWarned = false;
  private retry: ReturnType<typeof setTimeout> | undefined;
  private moving: Promise<Failure | undefined> | undefined;

  constructor(readonly queue: DraftQueue) {
    queue.hold();
    const { messageGuid } = this.request;
    const { signal } = this.lifetime;
    const onDeleted = (guids: string[]) => {
      if (!guids.some((guid) => isSameGuid(guid, messageGuid))) return;
      queue.isTrashed = true;
      this.stop();
    };

    pending.set(bareGuid(messageGuid), this);
    enterWork({ isUnsaved: () => true, saveLast: () => this.saveLast() }, signal);
    keepAtPageEnd(() => ({ name: ownName(messageGuid), work: queue.kept }), signal);
    window.addEventListener('online', () => this.save(), { signal });
    vent.on('app:resume', this.save, this);
    vent.on('view:message:on:message:bulk:delete:success', onDeleted, this);
    vent.on('session:end', this.stop, this);
  }

  get request(): SaveMessageRequest {
    return this.queue.read();
  }

  stop(): void {
    if (this.lifetime.signal.aborted) return;
    clearTimeout(this.retry);
    pending.delete(bareGuid(this.request.messageGuid));
    this.lifetime.abort();
    vent.destroy(this);
  }

  /** The last attempt, when the session ends, may fail or take too long. */
  saveLast(): Promise<void> {
    keepWork(ownName(this.request.messageGuid), this.queue.kept);
    return this.save();
  }

  async save(): Promise<void> {
    let failure = await this.queue.save();
    // a session that ends leaves that to the next one
    if (failure && isDraftLost(failure) && !this.lifetime.signal.aborted && !App.isBetweenSessions) {
      this.moving ??= this.moveWords(failure);
      failure = await this.moving;
      this.moving = undefined;
    }
    if (!failure) releaseWork(ownName(this.request.messageGuid));
    if (this.lifetime.signal.aborted) return;
    if (!failure) {
      this.stop();
      void saveKeptDrafts();
      if (isInDrafts(App.Globals.route ?? {})) vent.pub('refresh:module:list', true);
      return;
    }
    // it is kept for the next session
    if (App.isBetweenSessions) return;
    clearTimeout(this.retry);
    // a refusal would be repeated for good, and keep the session of somebody who has walked away
    if (!isSettled(failure)) this.retry = setTimeout(() => void this.save(), retryDelay);
    const { TITLE, TEXT } = Locale.Compose.NOT_SAVED;
    const text = isSettled(failure) ? serviceErrorText(failure.responseStatus) : TEXT;
    if (!this.hasWarned) vent.pub('alert:event', { title: TITLE, text });
    this.hasWarned = true;
  }

  /** Goes on in a new draft with what a message lacks that was sent or deleted elsewhere meanwhile. */
  private async moveWords(refusal: Failure): Promise<Failure | undefined> {
    const stored = await this.queue.readWhole();
    if (stored.responseStatus && !isSettled(stored)) return stored;
    // the answer to the last save was lost, or came too late for the page
    if (!stored.responseStatus && this.queue.isIncludedIn(stored)) return undefined;
    const created = await askRenewing<{ messageGuid: string }>((callback) =>
      ServiceMessage.preCreateMessage({ actionCode: 'new' }, callback),
    );
    if (created.responseStatus) return created;
    const body = withPicturesOf(this.request.body, bodyOf(stored));
    const draft = { ...this.request, messageGuid: created.messageGuid, body };
    void new BackgroundSave(new DraftQueue(() => draft)).save();
    const { CHANGED_ELSEWHERE, WORDS_MOVED } = Locale.Compose;
    const place = fill(WORDS_MOVED, { '%name%': draft.subject || Locale.Message.NO_SUBJECT });
    vent.pub('alert:event', {
      title: CHANGED_ELSEWHERE.TITLE,
      text: `${serviceErrorText(refusal.responseStatus)}\n${place}`,
    });
    return undefined;
  }
}
