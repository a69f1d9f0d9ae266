import { setting } from '#app/settings';
import { devicePlatform, shell } from './plugins';

type Done = (isSuccess: boolean) => void;

/** The fingerprint reader, behind the different plugins of iOS and Android. */
export class Fingerprint {
  /** The result of the last availability check. */
  private isTouchIdEnabled = false;

  checkAvailability(done: Done): void {
    const finish = (isAvailable: boolean) => {
      this.isTouchIdEnabled = isAvailable;
      done(isAvailable);
    };
    const { ios, android } = readers();
    if (ios) ios.isAvailable(...callbacks(finish));
    else if (android)
      android.isAvailable(
        (reader) => finish(Boolean(reader.isAvailable && reader.isHardwareDetected && reader.hasEnrolledFingerprints)),
        () => finish(false),
      );
    else finish(false);
  }

  /** Fails without a prompt unless `checkAvailability` has found a reader. Only iOS shows `message`. */
  verify(message: string, done: Done): void {
    const { ios, android } = readers();
    const clientId = setting('CLIENT_ID');
    if (!this.isTouchIdEnabled) done(false);
    else if (ios) ios.verifyFingerprint(message, ...callbacks(done));
    else if (android && clientId) android.encrypt({ clientId }, ...callbacks(done));
    else done(false);
  }
}

const readers = () => ({
  ios: devicePlatform() === 'ios' ? shell.plugins?.touchid : undefined,
  android: devicePlatform() === 'android' ? shell.FingerprintAuth : undefined,
});

const callbacks = (done: Done) => [() => done(true), () => done(false)] as const;
