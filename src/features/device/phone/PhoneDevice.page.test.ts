/*
 * Drives a `PhoneDevice` from outside, with stubbed plugin globals, document events and bus
 * events, and checks what it publishes, stores or hands over. Time is faked, so pauses of hours
 * and waits of seconds pass at once. Each test creates its device with `start` after its
 * preferences and globals are set, because parts of the device read them on creation. The recorded
 * events are emptied by each `take`, so every expectation covers only what happened since the
 * previous one.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { fakeDevice } from '#app/testing/fakeDevice';
import { recordEvents } from '#app/testing/recordEvents';
import { enterWork } from '#app/unsavedWork';
import { vent } from '#base/bus';
import { setSavedFont } from '#widgets/font-size/fontSize';
import '../../../view/styles/tokens.css';
import { PhoneDevice } from './PhoneDevice';
import type { Intent } from './plugins';

type Callback = (value?: unknown) => void;

const hour = 3_600_000;
let phone: PhoneDevice;

function start(globals: object = {}): void {
  for (const [name, value] of Object.entries(globals)) vi.stubGlobal(name, value);
  phone = new PhoneDevice();
}

const dispatch = (name: string) => document.dispatchEvent(new Event(name));
const names = (events: unknown[][]) => events.map(([name]) => name);

beforeEach(() => {
  // `Date` has to move together with the timeouts, since the length of a pause and the age of the
  // push registration are both measured with `Date.now()`.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  // A real reload would end the test page.
  vi.spyOn(App, 'reload').mockImplementation(() => {});
  fakeDevice({ uuid: 'phone-1' });
  sessionStorage.clear();
  // Preferences outlive a device. A token or a period left by one test would change how the next
  // one registers.
  App.removePreference('pushSessionTimer', 'devicePushToken', 'appId');
  App.setPref({ loggedIn: true });
  App.Globals.route = { module: 'f' };
});

afterEach(() => {
  // The device goes first, while the faked `clearTimeout` that matches its pending timers is still
  // in place.
  phone.destroy();
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

describe('push', () => {
  const sessionEvents = () =>
    recordEvents(
      'notification:init',
      'notification:destroy',
      'notification:init:device',
      'notification:destroy:device',
    );
  let handlers: Record<string, Callback>;

  /** The plugin never answers `unregister`. */
  function startPush(): void {
    // A later registration overwrites these entries, so a test calls the handlers of the latest
    // one.
    handlers = {};
    const on = (event: string, handler: Callback) => Object.assign(handlers, { [event]: handler });
    // Because `unregister` ignores its callbacks, only the five-second timeout can end the wait
    // for the plugin.
    start({ APP_ID: 'app', PushNotification: { init: () => ({ on, unregister() {} }) } });
  }

  it('keeps a period of exactly three days, and announces the device when its token arrives', () => {
    // The limit is 72 hours, and only a greater age counts as expired, so this period must survive
    // unchanged.
    const pushSessionTimer = `${Date.now() - 72 * hour}`;
    App.setPref({ pushSessionTimer });
    const take = sessionEvents();
    startPush();
    phone.doRegisterPush();
    // An answer without a token is passed over, so the device is announced once, not twice. The
    // handlers already exist here, because `register` waits for nothing unless the period has
    // expired.
    handlers.registration?.({});
    handlers.registration?.({ registrationId: 'token' });
    expect(take()).toEqual([
      ['notification:init'],
      [
        'notification:init:device',
        { deviceType: 'Android', deviceId: 'phone-1', clientAppId: 'app', pushToken: 'token' },
      ],
    ]);
    expect(App.getPref()).toMatchObject({ pushSessionTimer, devicePushToken: 'token', appId: 'app' });
  });

  // The number is the time that passes before the last answer. Below 5000 the service has answered
  // at once and only the plugin is awaited; at 10,000 the plugin's timeout is over and only the
  // service is awaited.
  it.each([
    ['the service', 10_000, false, ['notification:init']],
    ['the plugin, for five seconds', 4999, false, ['notification:init']],
    ['both, and gives up at a sign-out', 4999, true, []],
  ])('renews after waiting for %s', async (_, time, signsOut, expected) => {
    // The token must be stored before the device is created, which reads it then. Without a token
    // no removal of the device session would be published.
    App.setPref({ devicePushToken: 'token' });
    startPush();
    phone.doRegisterPush();
    // The first call began the period, and 73 hours put it past the limit of 72, so the second
    // call renews.
    vi.advanceTimersByTime(73 * hour);
    const take = sessionEvents();
    phone.doRegisterPush();
    const removals = take();
    expect(names(removals)).toEqual(['notification:destroy:device', 'notification:destroy']);
    // The callbacks are kept so that the test decides when the service answers. Calling them a
    // second time has no effect, as their promises are already settled.
    const answer = () => removals.map(([, done]) => (done as Callback)());
    if (time < 5000) answer();
    await vi.advanceTimersByTimeAsync(time);
    expect(take()).toEqual([]);

    if (signsOut) vent.pub('session:end');
    // A sign-out publishes removals of its own. They are dropped here, so that the last
    // expectation sees only what the waiting renewal does.
    take();
    answer();
    // After 4999 milliseconds this one completes the plugin's five seconds.
    await vi.advanceTimersByTimeAsync(1);
    expect(names(take())).toEqual(expected);
  });

  // On Android a notice with a text refreshes the list, and changes the route only if it came in
  // the background. The third event is recorded to show that it stays out.
  it.each([
    [{ message: 'New', additionalData: { foreground: true } }, ['refresh:module:list']],
    [{ message: 'New', additionalData: { foreground: false } }, ['refresh:module:list', 'app:switch:route']],
    [{ additionalData: { foreground: false } }, []],
  ])('handles the notice %j', (notice, expected) => {
    const take = recordEvents('refresh:module:list', 'app:switch:route', 'handle:notification:message:event');
    startPush();
    phone.doRegisterPush();
    handlers.notification?.(notice);
    expect(names(take())).toEqual(expected);
  });
});

describe('resume', () => {
  it('refreshes the list and the other caches, once a minute for each source', () => {
    const caches = ['refresh:messages:cache', 'refresh:attachments:cache', 'refresh:esignatures:cache'] as const;
    const take = recordEvents('refresh:module:list', 'oauth:resource:refresh', ...caches);
    start();
    dispatch('pause');
    // Exactly one hour is not more than the limit, so the application goes on without a restart.
    vi.advanceTimersByTime(hour);
    dispatch('resume');
    expect(phone.pausing).toBe(false);
    // The resume is announced 1500 milliseconds after the event, so nothing would be recorded
    // before that.
    vi.advanceTimersByTime(1500);
    expect(take()).toEqual([
      ['refresh:module:list', true, 'device-resume'],
      ['oauth:resource:refresh'],
      ['refresh:messages:cache', 'device-resume'],
      ['refresh:esignatures:cache', 'device-resume'],
    ]);

    // This resume is announced within a minute of the first one from the same source, and so
    // brings no refresh.
    dispatch('resume');
    vi.advanceTimersByTime(30_000);
    expect(take()).toEqual([]);
    App.Globals.route = { module: 'p' };
    // Another source has a minute of its own, so this one gets through after only 30 seconds.
    vent.pub('app:resume', 'network');
    expect(names(take())).toEqual(['refresh:module:list', 'oauth:resource:refresh']);
    App.setPref({ loggedIn: false });
    vent.pub('app:resume', 'device');
    expect(take()).toEqual([]);
  });

  it.each([
    ['restarts', false, 1],
    ['keeps unsaved text, and does not restart,', true, 0],
  ])('%s after a pause of more than an hour', (_, isUnsaved, reloads) => {
    const closing = new AbortController();
    enterWork({ isUnsaved: () => isUnsaved }, closing.signal);
    start();
    dispatch('pause');
    vi.advanceTimersByTime(hour + 1);
    dispatch('resume');
    // Ends the unsaved work before the expectation, so that a failure does not carry it into later
    // tests.
    closing.abort();
    // A restart returns before `pausing` is reset, so `pausing` is false only where the unsaved
    // text prevented the restart.
    expect([vi.mocked(App.reload).mock.calls.length, phone.pausing === false]).toEqual([reloads, isUnsaved]);
  });

  it('undoes the system’s font scale and keeps the size that the user chose', () => {
    const root = document.documentElement;
    const measure = vi.spyOn(window, 'getComputedStyle');
    // Plays a system scale of 1.25 for one measurement only. Later calls, those of the
    // expectations included, reach the real function.
    measure.mockImplementationOnce(
      (probe) =>
        ({ fontSize: `${Number.parseFloat((probe as HTMLElement).style.fontSize) * 1.25}px` }) as CSSStyleDeclaration,
    );
    start();
    // Shown at 1.25 times its size, 11.2px appears as 14px.
    expect(getComputedStyle(root).fontSize).toBe('11.2px');
    App.setPref({ fontSize: '20px' });
    setSavedFont();
    // The chosen 20px is divided by the same scale: 20 / 1.25 = 16.
    expect(getComputedStyle(root).fontSize).toBe('16px');
    // The resume measures again, now without a scale, so the chosen size applies in full.
    vent.pub('app:resume', 'device');
    expect(getComputedStyle(root).fontSize).toBe('20px');
    root.removeAttribute('style');
  });
});

describe('shared files', () => {
  let share: (intent: Intent) => void;
  const items = (...uris: string[]): Intent => ({ clipItems: uris.map((uri) => ({ uri })) });
  const waitingNames = () => phone.tempFiles?.map(({ customFileName }) => customFileName);

  /** A file whose address contains "slow" takes a second to read. */
  function startSharing(launchIntent: Intent = {}): void {
    const intent = {
      setNewIntentHandler(handler: typeof share) {
        share = handler;
      },
      getCordovaIntent: (ok: Callback) => ok(launchIntent),
    };
    // `setTimeout` passes its third argument on to `read`, which thus receives an empty object as
    // the file.
    const resolveLocalFileSystemURL = (address: string, ok: Callback) =>
      ok({ file: (read: Callback) => setTimeout(read, address.includes('slow') ? 1000 : 0, {}) });
    start({ plugins: { intent }, resolveLocalFileSystemURL });
  }

  it('keeps overlapping shares apart, each in its own order', async () => {
    const handed: unknown[] = [];
    App.Globals.route = { module: 'm', action: 'r' };
    startSharing();
    // `splice(0)` empties the list, so each entry of `handed` holds only the files that came since
    // the one before.
    vent.on(
      'add:attachment:from:app',
      () => handed.push(phone.tempFiles?.splice(0).map((file) => file.customFileName)),
      phone,
    );
    share(items('x/slow', 'x/a'));
    share(items('x/b'));
    await vi.advanceTimersByTimeAsync(1000);
    // The second share is complete at once and does not wait for the first. In the first, `a` is
    // read long before `slow`, yet keeps its place behind it.
    expect(handed).toEqual([['b'], ['slow', 'a']]);
  });

  it('names files as the user knows them', async () => {
    startSharing();
    // The first address has to be decoded before its last part is taken: it becomes
    // `primary:Download/5% more.pdf`, and the name follows the slash. `50%` is not a valid
    // encoding and stays as it is.
    share(items('content://docs/primary%3ADownload%2F5%25%20more.pdf', 'x/Offer%20A.pdf', 'x/50%'));
    await vi.advanceTimersByTimeAsync(0);
    expect(waitingNames()).toEqual(['5% more.pdf', 'Offer A.pdf', '50%']);
  });

  it('does not restart when a share ends a long pause', async () => {
    startSharing();
    dispatch('pause');
    vi.advanceTimersByTime(2 * hour);
    // The share arrives before the resume event. Without it, a pause of two hours would restart
    // the application.
    share(items('x/a'));
    dispatch('resume');
    await vi.advanceTimersByTimeAsync(0);
    expect(App.reload).not.toHaveBeenCalled();
    expect(waitingNames()).toEqual(['a']);
  });

  // Each `load` stands for a new page that finds the same launch intent. Without a route the files
  // are not handed over, so the next load reads them again; after that they must not come back.
  it('reads the launch intent at each page load until its files have been handed over', async () => {
    async function load(route: typeof App.Globals.route) {
      phone.destroy();
      App.Globals.route = route;
      startSharing(items('x/a'));
      await vi.advanceTimersByTimeAsync(0);
      return waitingNames();
    }
    // `load` begins by destroying a device, so there has to be one.
    start();
    expect(await load(null)).toBeUndefined();
    expect(await load({ module: 'm' })).toEqual(['a']);
    expect(await load({ module: 'm' })).toBeUndefined();
  });
});

// Verification on Android needs both a reader found by the check and a client id. The second case
// passes the check and is still refused.
it.each([
  ['no enrolled fingerprint', false, 'client', ['not available', 'refused']],
  ['no client id', true, undefined, ['available', 'refused']],
  ['a working reader', true, 'client', ['available', 'verified']],
])('checks the fingerprint with %s', (_, hasEnrolledFingerprints, CLIENT_ID, expected) => {
  const isAvailable = (ok: Callback) => ok({ isAvailable: true, isHardwareDetected: true, hasEnrolledFingerprints });
  start({ CLIENT_ID, FingerprintAuth: { isAvailable, encrypt: (_: object, ok: Callback) => ok() } });
  const results: string[] = [];
  const note = (result: string) => () => results.push(result);
  // The check must come first, because verification relies on its stored result.
  phone.isFingerprintAvailable(note('available'), note('not available'));
  phone.verifyFingerprint({}, note('verified'), note('refused'));
  expect(results).toEqual(expected);
});

it('prints only with a printer plugin', () => {
  start();
  expect(phone.print('<p>a')).toBe(false);
  const print = vi.fn();
  // The plugin is looked up at each call, so a stub set after the device was created still counts.
  vi.stubGlobal('cordova', { plugins: { printer: { print } } });
  expect(phone.print('<p>a')).toBe(true);
  expect(print).toHaveBeenCalledWith('<p>a');
});
