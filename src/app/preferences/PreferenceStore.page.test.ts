import { afterEach, expect, it, vi } from 'vitest';
import { PreferenceStore } from './PreferenceStore';

const keys = { secrets: ['token', 'authKey'], caches: [], lowerCase: {} };
const stored = () => JSON.stringify({ ...localStorage });

/** The store as a page has it after its start. */
async function opened(): Promise<PreferenceStore> {
  const store = new PreferenceStore(localStorage, keys);
  await store.load();
  return store;
}

/** Another page of the same origin, whose changes of the storage reach this one as events. */
function otherPage(): Storage {
  const frame = document.createElement('iframe');
  document.body.append(frame);
  return frame.contentWindow!.localStorage;
}

afterEach(() => {
  localStorage.clear();
  document.querySelector('iframe')?.remove();
  vi.unstubAllGlobals();
});

it('stores secrets so that only this browser reads them', async () => {
  const store = await opened();
  store.setPreference({ token: 'T-123', penName: 'Acme' }, 'acme');
  store.setPreference({ authKey: 'K-456' });
  expect(store.getPreference('acme')).toEqual({ token: 'T-123', penName: 'Acme' });
  await store.saved();
  expect(stored()).toContain('Acme');
  expect(stored()).not.toMatch(/T-123|K-456/);
  const later = await opened();
  expect(later.getPreference('acme')).toEqual({ token: 'T-123', penName: 'Acme' });
  expect(later.getPreference().authKey).toBe('K-456');
});

it('takes over secrets that lie in the open', async () => {
  localStorage.setItem('portal_list', '{"acme":true}');
  localStorage.setItem('acme', '{"token":"T-123","penName":"Acme"}');
  localStorage.setItem('authKey', 'K-456');
  const store = await opened();
  await store.saved();
  expect(stored()).not.toMatch(/T-123|K-456/);
  const later = await opened();
  expect(later.getPreference('acme')).toEqual({ token: 'T-123', penName: 'Acme' });
  expect(later.getPreference().authKey).toBe('K-456');
});

it('has forgotten a secret as soon as it is replaced by nothing', async () => {
  const store = await opened();
  store.setPreference({ token: 'T-123' }, 'acme');
  await store.saved();
  store.setPreference({ token: 'T-456' }, 'acme');
  store.setPreference({ token: false }, 'acme');
  expect(store.getPreference('acme')).toEqual({ token: false });
  await store.saved();
  expect((await opened()).getPreference('acme')).toEqual({ token: false });
});

it('follows what another page signs in and out', async () => {
  const store = await opened();
  const other = new PreferenceStore(otherPage(), keys);
  await other.load();
  other.setPreference({ token: 'T-123' }, 'acme');
  await vi.waitFor(() => expect(store.getPreference('acme').token).toBe('T-123'));
  other.setPreference({ token: 'T-456' }, 'acme');
  await other.saved();
  other.setPreference({ token: '' }, 'acme');
  await vi.waitFor(() => expect(store.getPreference('acme').token).toBe(''));
});

it('keeps secrets in memory where the browser keeps no key', async () => {
  vi.stubGlobal('indexedDB', undefined);
  const store = await opened();
  store.setPreference({ token: 'T-123' }, 'acme');
  await store.saved();
  expect(store.getPreference('acme')).toEqual({ token: 'T-123' });
  expect(stored()).not.toMatch(/T-123|secret/);
});
