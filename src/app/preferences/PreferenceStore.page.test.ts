import { afterEach, expect, it, vi } from 'vitest';
import { PreferenceStore } from './PreferenceStore';

const keys = { secrets: ['token', 'authKey'], former: [], lowerCase: {} };
const stored = () => JSON.stringify({ ...localStorage });

/** A store that has finished loading. */
async function opened(): Promise<PreferenceStore> {
  const store = new PreferenceStore(localStorage, keys);
  await store.load();
  return store;
}

/**
 * Storage of another same-origin page, whose writes raise `storage` events in this one. The stores of earlier tests
 * still react to them, so each test that uses it has a portal of its own.
 */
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

it("stores secrets encrypted with this browser's key", async () => {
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

it('encrypts secrets found in plain text', async () => {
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

it('removes a secret immediately when it is cleared', async () => {
  const store = await opened();
  store.setPreference({ token: 'T-123' }, 'acme');
  await store.saved();
  store.setPreference({ token: 'T-456' }, 'acme');
  store.setPreference({ token: false }, 'acme');
  expect(store.getPreference('acme')).toEqual({ token: false });
  await store.saved();
  expect((await opened()).getPreference('acme')).toEqual({ token: false });
});

it('picks up a sign-in or sign-out from another tab', async () => {
  const store = await opened();
  const other = new PreferenceStore(otherPage(), keys);
  await other.load();
  other.setPreference({ token: 'T-123' }, 'globex');
  await vi.waitFor(() => expect(store.getPreference('globex').token).toBe('T-123'));
  other.setPreference({ token: 'T-456' }, 'globex');
  await other.saved();
  other.setPreference({ token: '' }, 'globex');
  await vi.waitFor(() => expect(store.getPreference('globex').token).toBe(''));
});

it('repeats a change that another tab has overwritten unseen, but not over a later one', async () => {
  const store = await opened();
  const other = otherPage();
  store.setPreference({ lang: 'en' }, 'umbra');
  // the other tab has not heard of the next change yet
  const seen = { ...localStorage } as Record<string, string>;
  const late = new PreferenceStore(
    { getItem: (item: string) => seen[item] ?? null, setItem: other.setItem.bind(other) } as Storage,
    keys,
  );
  store.setPreference({ fontSize: '18px', loggedIn: true }, 'umbra');
  late.setPreference({ loggedIn: false }, 'umbra');
  const merged = { lang: 'en', fontSize: '18px', loggedIn: false };
  await vi.waitFor(() => expect(store.getPreference('umbra')).toEqual(merged));

  // this tab has seen the text size, so it removes it on purpose
  const isNoticed = new Promise((resolve) => addEventListener('storage', resolve, { once: true }));
  new PreferenceStore(other, keys).setPreference({ fontSize: undefined }, 'umbra');
  await isNoticed;
  expect(store.getPreference('umbra')).toEqual({ lang: 'en', loggedIn: false });
});

it('keeps secrets in memory when IndexedDB is unavailable', async () => {
  vi.stubGlobal('indexedDB', undefined);
  const store = await opened();
  store.setPreference({ token: 'T-123' }, 'acme');
  await store.saved();
  expect(store.getPreference('acme')).toEqual({ token: 'T-123' });
  expect(stored()).not.toMatch(/T-123|secret/);
});
