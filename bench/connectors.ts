// What the connectors cost a user who connects nothing, and what an expired token costs.
import { gzipSync } from 'node:zlib';
import { build, type Rolldown } from 'vite';
import type { Seen } from '../portal/control.ts';
import { connectOutlook, request, signInWithMicrosoft } from '../tests/connectors/microsoft.ts';
import { type Bench, type Measurement, row, signIn, transfer } from './support/bench.ts';

const compressedKB = (code: string) => (code ? gzipSync(code).length / 1000 : 0);

/** The connectors' own code that starts with the main page, bundled apart from the rest. */
async function startCode(): Promise<number> {
  const external = (id: string) =>
    (id.startsWith('#') && id !== '#service/ServiceResource') || id.includes('transport/');
  const input = 'src/features/connectors/index.ts';
  const rollupOptions = { input, external, preserveEntrySignatures: 'strict' as const };
  const result = await build({ configFile: false, logLevel: 'silent', build: { write: false, rollupOptions } });
  const chunks = (result as Rolldown.RolldownOutput).output.filter((file) => file.type === 'chunk');
  const entry = chunks.find(({ isEntry }) => isEntry)!;
  const loaded = chunks.filter((chunk) => chunk === entry || entry.imports.includes(chunk.fileName));
  return compressedKB(loaded.map(({ code }) => code).join(''));
}

/** The scripts up to the first rows that hold code for an account or an authorization. */
async function accountCode({ newPage }: Bench): Promise<number> {
  const page = await newPage();
  const { urls } = await transfer(page, async () => {
    await signIn(page);
    await row(page).first().waitFor();
  });
  const scripts = await Promise.all(
    urls.filter((url) => url.endsWith('.js')).map(async (url) => (await fetch(url)).text()),
  );
  return compressedKB(scripts.filter((script) => /oauthState|oauth-logout/.test(script)).join(''));
}

async function expiredToken({ newPage, control }: Bench) {
  const page = await newPage();
  await signInWithMicrosoft(page);
  await connectOutlook(page);
  await control('DELETE /tokens');
  await Promise.all(Array.from({ length: 20 }, () => request(page, 'outlook:get:drive')));
  const seen: Seen[] = await control('GET /requests');
  const count = (end: string) => seen.filter(({ path }) => path.endsWith(end)).length;
  return { refreshes: count('/outlook/refresh'), replays: count('/me/drive') - 20 };
}

export const measure: Measurement = async (bench) => {
  // First, while the sign-in form still asks for the password.
  const unusedCode = await accountCode(bench);
  const { refreshes, replays } = await expiredToken(bench);
  return [
    { name: 'Account code loaded without an account', unit: 'kB', value: unusedCode, limit: 1 },
    { name: 'Connector code on the main page', unit: 'kB', value: await startCode(), limit: 4 },
    { name: '20 calls with an expired token, refreshes', value: refreshes, limit: 1 },
    { name: '20 calls with an expired token, replays', value: replays, limit: 20 },
  ];
};
