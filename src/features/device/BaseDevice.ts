import { App } from '#app/App';
import type { Device } from '#app/platform/Device';
import { vent } from '#base/bus';
import { isRecent } from '#base/isRecent';
import { cachedLists, isOnScreen } from '#list/cachedLists';
import { BaseController } from '#view/BaseController';
import { afterSendMessage } from './afterSendMessage';

/** Milliseconds within which a second resume from the same source is skipped. */
const resumeBuffer = 60_000;

/** The device as a browser has it. `PhoneDevice` adds what needs the phone's plugins. */
export class BaseDevice extends BaseController implements Device {
  pausing: number | false = false;
  readonly pausingTimer = { sessionTimeout: 3, buffering: 10, bufferingMax: 10 };
  readonly maxNotificationCount = 3;
  private lastResume: { type: string; timestamp: number } | undefined;

  constructor() {
    super();
    vent.on('app:resume', this.onResume, this);
    vent.on('api:send:message:complete', afterSendMessage, this);
    vent.on('session:end', this.doUnregisterPush, this);
  }

  doRegisterPush(): void {
    vent.pub('notification:init');
  }

  doUnregisterPush(): void {
    vent.pub('notification:destroy');
  }

  isFingerprintAvailable(_available?: () => void, notAvailable?: () => void): void {
    notAvailable?.();
  }

  verifyFingerprint(_prompt: { message?: string }, _verified?: () => void, refused?: () => void): void {
    refused?.();
  }

  print(_html: string): boolean {
    return false;
  }

  protected onResume(source?: string): void {
    const type = `${source || 'empty'}-resume`;
    const timestamp = Date.now();
    if (this.lastResume?.type === type && isRecent(this.lastResume.timestamp, resumeBuffer)) return;
    this.lastResume = { type, timestamp };
    if (App.getPref().loggedIn) refresh(type);
  }
}

/** Refreshes the list on screen, the connected accounts and, from one of the cached modules, the other two caches. */
function refresh(trigger: string): void {
  vent.pub('refresh:module:list', true, trigger);
  vent.pub('oauth:resource:refresh');
  const others = cachedLists.filter((list) => !isOnScreen(list));
  if (others.length < cachedLists.length) for (const { refreshEvent } of others) vent.pub(refreshEvent, trigger);
}
