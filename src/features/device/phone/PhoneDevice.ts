/*
 * Extends the basic device with what the phone app's plugins offer: push, fingerprint, shared
 * files and printing, each passed on to a helper or a plugin. It also follows the app into the
 * background and back. A pause stores its time in `pausing`; the resume event then either restarts
 * the application or, after a short delay, publishes "app:resume".
 */
import { App } from '#app/App';
import type { SharedFile } from '#app/platform/Device';
import { hasUnsavedWork } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { BaseDevice } from '../BaseDevice';
import { doAndroidFontSizeFix } from './doAndroidFontSizeFix';
import { Fingerprint } from './Fingerprint';
import { PushRegistration } from './PushRegistration';
import { shell } from './plugins';
import { SharedFiles } from './SharedFiles';

/** A pause of more milliseconds than this restarts the application. */
const restartBuffer = 3_600_000;
/** Milliseconds that the phone gets to restore its connection before a resume is announced. */
const resumeDelay = 1500;

export class PhoneDevice extends BaseDevice {
  tempFiles?: SharedFile[];
  private readonly push = new PushRegistration();
  private readonly fingerprint = new Fingerprint();
  private readonly sharedFiles = new SharedFiles(this);
  /**
   * Aborting this removes both document listeners at once.
   */
  private readonly listeners = new AbortController();
  private sleepResumeCall: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    super();
    const { signal } = this.listeners;
    document.addEventListener('pause', () => this.onPause(), { signal });
    document.addEventListener('resume', () => this.beforeResume(), { signal });
    doAndroidFontSizeFix();
  }

  override doRegisterPush(): void {
    void this.push.register();
  }

  override doUnregisterPush(): void {
    this.push.end();
  }

  override isFingerprintAvailable(available?: () => void, notAvailable?: () => void): void {
    this.fingerprint.checkAvailability((isAvailable) => (isAvailable ? available : notAvailable)?.());
  }

  override verifyFingerprint(
    { message = '' }: { message?: string },
    verified?: () => void,
    refused?: () => void,
  ): void {
    this.fingerprint.verify(message, (isVerified) => (isVerified ? verified : refused)?.());
  }

  /**
   * The result tells whether there is a printer plugin, not whether anything was printed.
   */
  override print(html: string): boolean {
    const printer = shell.cordova?.plugins?.printer;
    printer?.print(html);
    return printer !== undefined;
  }

  protected override onResume(source?: string): void {
    super.onResume(source);
    // The user may have changed the system's font size meanwhile.
    doAndroidFontSizeFix();
  }

  protected override onDestroy(): void {
    this.listeners.abort();
    // A resume still waiting for its delay would otherwise be announced after the device is gone.
    clearTimeout(this.sleepResumeCall);
    this.sharedFiles.destroy();
  }

  private onPause(): void {
    this.pausing = Date.now();
  }

  /**
   * Chooses between a restart and an announced resume. Unsaved work prevents the restart, however
   * long the pause was.
   */
  private beforeResume(): void {
    if (this.pausing && Date.now() - this.pausing > restartBuffer && !hasUnsavedWork()) {
      App.reload();
      return;
    }
    this.pausing = false;
    // Two resumes in quick succession lead to one announcement, 1500 milliseconds after the
    // second.
    clearTimeout(this.sleepResumeCall);
    this.sleepResumeCall = setTimeout(() => vent.pub('app:resume', 'device'), resumeDelay);
    // Goes out at once, ahead of the delayed "app:resume".
    vent.pub('retry:online:status');
  }
}
