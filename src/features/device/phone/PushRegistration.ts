import { App } from '#app/App';
import { device } from '#app/platform/deviceBridge';
import { ModuleNames } from '#app/routing/route';
import { setting } from '#app/settings';
import { vent } from '#base/bus';
import { devicePlatform, type PushHandle, type PushNotice, shell } from './plugins';

declare module '#app/settings' {
  interface Settings {
    /** The Android build's sender number at the push service. */
    ANDROID_SENDER_ID?: string;
  }
}

declare module '#app/preferences/preferences' {
  interface Preferences {
    /** The push service's last registration token. */
    devicePushToken?: string;
    /** When the current push registration period began, in milliseconds since the epoch. */
    pushSessionTimer?: string;
    /** The `APP_ID` under which this installation first registered. */
    appId?: string;
  }
}

/** The first sign-in after this many milliseconds (three days) renews the registration. */
const pushTimeout = 259_200_000;
/** Milliseconds that a renewal waits for the plugin, which may never answer. */
const unregisterTimeout = 5000;

/** Registers the phone with the push service, and opens and removes both notification sessions. */
export class PushRegistration {
  private pushInstance: PushHandle | undefined;
  private pushToken = App.getPref().devicePushToken;
  private isSignedIn = false;

  async register(): Promise<void> {
    this.isSignedIn = true;
    const { pushSessionTimer } = App.getPref();
    const isExpired = pushSessionTimer && Date.now() - Number(pushSessionTimer) > pushTimeout;
    // A removal that is answered late would clear the token of the session created next.
    if (isExpired) await this.unregister();
    if (!this.isSignedIn) return;
    if (isExpired || !pushSessionTimer) App.setPref({ pushSessionTimer: `${Date.now()}` });
    this.mobilePushRegister();
    vent.pub('notification:init');
  }

  /** Sends the removals at once, while the user's session is still valid. */
  end(): void {
    this.isSignedIn = false;
    void this.unregister();
  }

  private unregister(): Promise<unknown> {
    return Promise.all([
      this.mobilePushUnregister(),
      this.pushToken && new Promise<void>((done) => vent.pub('notification:destroy:device', done)),
      new Promise<void>((done) => vent.pub('notification:destroy', done)),
    ]);
  }

  private mobilePushRegister(): void {
    this.pushInstance = shell.PushNotification?.init({
      android: { senderID: setting('ANDROID_SENDER_ID'), icon: 'ic_status', clearBadge: true },
      ios: { badge: true, sound: true, alert: true, clearBadge: true },
    });
    this.pushInstance?.on('registration', ({ registrationId }) => this.registerPushToken(registrationId));
    this.pushInstance?.on('notification', onNotification);
    this.pushInstance?.on('error', () => App.log('The push plugin reported an error.'));
  }

  private async mobilePushUnregister(): Promise<void> {
    const { pushInstance } = this;
    if (!pushInstance) return;
    await new Promise<void>((done) => {
      setTimeout(done, unregisterTimeout);
      pushInstance.unregister(done, () => {
        App.log('The push plugin could not unregister.');
        done();
      });
    });
  }

  private registerPushToken(pushToken: string | undefined): void {
    if (!pushToken || !this.isSignedIn) return;
    this.pushToken = pushToken;
    App.setPref({ devicePushToken: pushToken });
    const clientAppId = App.getPref().appId || setting('APP_ID');
    if (!clientAppId) return;
    App.setPref({ appId: clientAppId });
    const { platform: deviceType, uuid: deviceId } = device() ?? {};
    vent.pub('notification:init:device', { deviceType, deviceId, clientAppId, pushToken });
  }
}

function onNotification({ message, additionalData }: PushNotice): void {
  if (!message) return;
  const isAndroid = devicePlatform() === 'android' || devicePlatform() === 'amazon-fireos';
  if (!isAndroid) {
    vent.pub('handle:notification:message:event', { message });
    return;
  }
  vent.pub('refresh:module:list', true, 'device-push-notification');
  if (!additionalData?.foreground) vent.pub('app:switch:route', ModuleNames.Messages);
}
