import { App } from '#app/App';
import { Service } from '#app/portal/Service';
import { setting } from '#app/settings';
import { vent } from '#base/bus';
import { afterFirstRows } from '#view/afterFirstRows';
import { BaseDevice } from './BaseDevice';
import { provideDevice } from './provideDevice';

/** Starts the device layer of a browser. The phone app has started its own before the sign-in, with `startPhone`. */
export function startDevice(): () => void {
  if (App.platform === 'mobile') return () => {};
  const stops = [provideDevice(new BaseDevice())];
  if (App.mode === 'webapp' && setting('STORE_APPS')?.length) stops.push(afterFirstRows(startBanner));
  return () => {
    for (const stop of stops) stop();
  };
}

async function startBanner(): Promise<() => void> {
  if (!Service.getData('settings')) await new Promise<void>((loaded) => vent.once('servicesettings', loaded));
  return (await import('./banner/initSmartBanner')).initSmartBanner();
}
