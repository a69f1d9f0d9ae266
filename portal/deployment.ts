import { readFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { outsideSettings } from './outside/outsideSettings.ts';
import { birchwood } from './portals.ts';
import { Bytes, Refusal, type Routes } from './routes.ts';
import type { World } from './World.ts';

const shippedFile = new URL('../public/config/ssourl.js', import.meta.url);

export const sampleFontPath = 'https://fonts.quorvel.example/customer';

/** Samples for the settings that the shipped file leaves to the deployment. */
const samples = {
  PARTNERS: { [birchwood.partnerGuid]: 'birchwood' },
  HELP_URL: 'https://quorvel.example/help/login',
  LEGAL_URL: 'https://quorvel.example/terms',
  EDGE_STORE_URL: 'https://quorvel.example/apps/edge',
  WINDOWS_STORE_URL: 'https://quorvel.example/apps/windows',
  THEME_FONT_PATH: sampleFontPath,
};

/** A text setting of the shipped file. */
export const shippedSetting = (name: string): string =>
  new RegExp(`${name} = '(.*)'`).exec(readFileSync(shippedFile, 'utf8'))?.[1] ?? '';

/** The only key that the channel server accepts. Overriding `PUSHER_KEY` therefore gives the page a wrong one. */
export const shippedChannelKey = (): string => shippedSetting('PUSHER_KEY');

/** Overrides settings of `config/ssourl.js` until the next reset. */
export function changeDeployment(world: World, settings: object): void {
  const invalid = Object.keys(settings).find((name) => !/^[A-Z]\w*$/.test(name));
  if (invalid !== undefined) throw new Refusal('928', `"${invalid}" is not the name of a setting.`);
  Object.assign(world.deployment, settings);
}

function settingsFromEnvironment(): object {
  const features = process.env.OFFERED_FEATURES?.match(/\w+/g);
  return features ? { OFFERED_FEATURES: features } : {};
}

/** The shipped settings file, followed by the samples and the overrides from the environment and the control interface. */
export const deploymentRoutes: Routes = {
  'GET /ssourl.js': async ({ world, origin }) => {
    const overrides = Object.entries({
      ...samples,
      ...outsideSettings(origin),
      ...settingsFromEnvironment(),
      ...world.deployment,
    });
    const lines = overrides.map(([name, value]) => `var ${name} = ${JSON.stringify(value)};\n`);
    const script = (await readFile(shippedFile, 'utf8')) + lines.join('');
    return new Bytes(script, 'text/javascript; charset=utf-8', {
      'Cache-Control': 'max-age=0, stale-while-revalidate=86400',
    });
  },
};
