import { expect, it } from 'vitest';
import { PreferenceStore } from './PreferenceStore';

/** A fake `Storage` with a quota in characters. */
function storageOf(quota = Number.POSITIVE_INFINITY): Storage {
  const items = new Map<string, string>();
  return {
    get length() {
      return items.size;
    },
    key: (index) => [...items.keys()][index] ?? null,
    getItem: (key) => items.get(key) ?? null,
    setItem(key, text) {
      const others = [...items].filter(([other]) => other !== key);
      if ([...others, [key, text]].flat().join('').length > quota) throw new DOMException('full', 'QuotaExceededError');
      items.set(key, text);
    },
    removeItem: (key) => void items.delete(key),
    clear: () => items.clear(),
  };
}

const keys = { secrets: ['token'], former: ['contacts'], lowerCase: { lang: true, contacts: true } };
const storeOn = (storage?: Storage) => new PreferenceStore(storage, keys);

it('preserves the types of portal values and returns global values as strings or booleans', () => {
  const store = storeOn(storageOf());
  const values = { number: 42, yes: true, text: 'true', record: { a: 1 }, nothing: null, gone: undefined };
  store.setPreference(values, 'acme');
  expect(store.getPreference('ACME')).toEqual({ number: 42, yes: true, text: 'true', record: { a: 1 }, nothing: null });
  store.setPreference({ ...values, gone: 'soon' });
  store.setPreference({ gone: null });
  expect(store.getPreference()).toMatchObject({ number: '42', yes: true, text: true, record: '{"a":1}' });
  expect(Object.keys(store.getPreference())).not.toEqual(
    expect.arrayContaining([expect.stringMatching(/nothing|gone/)]),
  );
});

it('uses the storage layout that other applications on the origin expect', () => {
  const storage = storageOf();
  const store = storeOn(storage);
  store.setPreference({ penName: 'Acme' }, 'Acme');
  store.setPreference({ emailAddress: 'a@acme.example' });
  expect(JSON.parse(storage.getItem('acme')!)).toMatchObject({ penName: 'Acme' });
  expect(storage.getItem('portal_list')).toBe('{"acme":true}');
  expect(storage.getItem('emailAddress')).toBe('a@acme.example');
});

it.each(['lang', 'portal_list', '__proto__', 'constructor', '1', 'portal:lang', 'inline-setting-x'])(
  'keeps the portal %s apart from the other items',
  (code) => {
    const storage = storageOf();
    const store = storeOn(storage);
    store.setPreference({ lang: 'de', 'inline-setting-x': true });
    store.setPreference({ penName: 'Portal' }, 'lang');
    store.setPreference({ penName: code }, code);
    store.setPreference({ penName: 'Acme' }, 'acme');
    store.clear();
    const later = storeOn(storage);
    expect(later.getPreference().lang).toBe('de');
    expect(later.getPreference(code)).toEqual({ penName: code });
    expect(later.getPreference('acme')).toEqual({ penName: 'Acme' });
  },
);

it('clears one scope and keeps its language', () => {
  const store = storeOn(storageOf());
  store.setPreference({ lang: 'fr', token: 'acme', penName: 'Acme' }, 'acme');
  store.setPreference({ token: 'none', mode: 'o365', supportLevel: 3 });
  store.clear('Acme');
  expect(store.getPreference('acme')).toEqual({ lang: 'fr', supportLevel: '3' });
  expect(store.getPreference()).toMatchObject({ token: 'none', mode: 'o365' });
  store.clear();
  expect(store.getPreference()).toEqual({
    lang: 'en',
    supportLevel: '3',
    portal_list: '{"acme":true}',
    acme: expect.stringContaining('{"lang":"fr","supportLevel":"3",'),
  });
});

it('evicts cached responses when storage is full, and keeps the old values if that is not enough', () => {
  const store = storeOn(storageOf(600));
  store.setPreference({ penName: 'Acme' }, 'acme');
  store.setPreference({ emailAddress: 'a@acme.example' });
  store.setAnswer('messagelist', 'm'.repeat(150), 'acme');
  store.setAnswer('messagelist', 'm'.repeat(150));
  store.setPreference({ draft: 'd'.repeat(300) }, 'other');
  expect(store.getPreference('other')).toEqual({ draft: 'd'.repeat(300) });
  expect([store.getAnswer('messagelist', 'acme'), store.getAnswer('messagelist')]).toEqual([undefined, undefined]);
  store.setPreference({ penName: 'n'.repeat(300) }, 'acme');
  store.setPreference({ emailAddress: 'e'.repeat(300) });
  expect(store.getPreference('acme')).toEqual({ penName: 'Acme' });
  expect(store.getPreference()).toMatchObject({ emailAddress: 'a@acme.example' });
});

it('keeps cached responses out of the preferences of either scope, and clears both together', () => {
  const store = storeOn(storageOf());
  for (const code of ['acme', undefined]) {
    store.setPreference({ penName: 'Acme' }, code);
    const before = store.getPreference(code);
    store.setAnswer('messagelist', '{}', code);
    expect(store.getPreference(code)).toEqual(before);
    expect(store.getAnswer('messagelist', code)).toBe('{}');
  }
  store.clear('acme');
  expect([store.getAnswer('messagelist', 'ACME'), store.getAnswer('messagelist')]).toEqual([undefined, '{}']);
  store.clear();
  expect(store.getAnswer('messagelist')).toBeUndefined();
});

it('removes what only earlier versions stored, at start', async () => {
  const storage = storageOf();
  storage.setItem('portal_list', '{"acme":true,"contacts":true}');
  storage.setItem('acme', '{"penName":"Acme","contacts":"[]"}');
  storage.setItem('contacts', '[]');
  storage.setItem('portal:contacts', '{"penName":"People"}');
  const store = storeOn(storage);
  await store.load();
  expect(store.getPreference('acme')).toEqual({ penName: 'Acme' });
  expect(store.getPreference()).not.toHaveProperty('contacts');
  expect(store.getPreference('contacts')).toEqual({ penName: 'People' });
});

it.each([
  ['there is no storage', undefined],
  ['the storage takes nothing', storageOf(0)],
])('works in memory when %s', (_, storage) => {
  const store = storeOn(storage);
  store.setPreference({ penName: 'Acme', token: 'secret' }, 'acme');
  store.setPreference({ number: 42 });
  expect(store.getPreference('acme')).toEqual({ penName: 'Acme', token: 'secret' });
  expect(store.getPreference().number).toBe(42);
  expect(storeOn(storage).getPreference('acme')).toEqual({});
});

it('parses a portal’s record again only after its text has changed, here or in another tab', () => {
  const storage = storageOf();
  const store = storeOn(storage);
  store.setPreference({ record: { a: 1 } }, 'acme');
  expect(store.getPreference('acme').record).toBe(store.getPreference('acme').record);
  storeOn(storage).setPreference({ record: { a: 2 } }, 'acme');
  expect(store.getPreference('acme').record).toEqual({ a: 2 });
});
