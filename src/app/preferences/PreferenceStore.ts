import { recordOf } from '#base/recordOf';
import { Items, textOf } from '#base/storage/Items';
import { SecretTexts } from '#base/storage/SecretTexts';

type Values = Record<string, unknown>;
/** A portal's code in any case. None, or an empty one, means: what belongs to no portal. */
type Code = string | false | undefined;

export interface PreferenceKeys {
  /** Give access to somebody's account; stored encrypted. */
  secrets: readonly string[];
  /** Copies of answers, which are given up when the storage is full. */
  caches: readonly string[];
  /** Keys that a portal's code could spell, as a record with a value for each. */
  lowerCase: object;
}

const portalList = 'portal_list';

/**
 * The small values that the client keeps from one visit to the next. A portal's values lie together, as JSON, in the
 * item that bears its code. A value that belongs to no portal is an item of its own, and comes back as text, true or
 * false.
 */
export class PreferenceStore {
  private readonly items: Items;
  private readonly secrets: SecretTexts;

  constructor(
    storage: Storage | undefined,
    private readonly keys: PreferenceKeys,
  ) {
    this.items = new Items(storage, () => this.dropCaches());
    this.secrets = new SecretTexts(this.items);
  }

  /** Opens the secrets; until then they read as absent. A secret found in the open is taken over and encrypted. */
  async load(): Promise<void> {
    await this.secrets.load();
    for (const code of [undefined, ...this.portals()]) {
      const record = this.record(code);
      const open = this.keys.secrets.filter((key) => record[key]).map((key) => [key, record[key]]);
      if (open.length > 0) this.setPreference(Object.fromEntries(open), code);
    }
  }

  /** Waits until the secrets written so far are stored. All else is stored at once. */
  saved(): Promise<void> {
    return this.secrets.saved();
  }

  getPreference(code?: Code): Values {
    const secrets = this.keys.secrets.map((key) => [key, this.secrets.get(secretName(key, code))] as const);
    const open = secrets.flatMap(([key, text]) => (text === undefined ? [] : [[key, JSON.parse(text)]]));
    return { ...this.record(code), ...Object.fromEntries(open) };
  }

  /** Puts values over the present ones. Undefined removes a key, and so does null where no portal is named. */
  setPreference(values: Values, code?: Code): void {
    const open = { ...values };
    for (const key of this.keys.secrets.filter((secret) => secret in values)) {
      const value = values[key];
      if (value) {
        this.secrets.set(secretName(key, code), JSON.stringify(code ? value : fromText(textOf(value))));
        open[key] = undefined;
      }
      // false and the empty text hold no secret: a sign-out is stored at once
      else this.secrets.delete(secretName(key, code));
    }
    if (code) {
      this.addPortal(code);
      this.items.set(this.itemOf(code), () => JSON.stringify({ ...this.record(code), ...open }));
    } else
      for (const [key, value] of Object.entries(open))
        if (value === null || value === undefined) this.items.delete(key);
        else this.items.set(key, () => value);
  }

  /** Removes everything of a portal, or everything that belongs to none; language and support level stay. */
  clear(code?: Code): void {
    const { lang, supportLevel } = this.record(code);
    for (const key of this.keys.secrets) this.secrets.delete(secretName(key, code));
    if (code) this.items.delete(this.itemOf(code));
    else {
      const others = new Set([portalList, ...this.portals().map((portal) => this.itemOf(portal))]);
      for (const key of this.openItems()) if (!others.has(key)) this.items.delete(key);
    }
    this.setPreference({ lang: lang || 'en', supportLevel: supportLevel || '3' }, code);
  }

  private record(code: Code): Values {
    if (code) return recordOf(this.items.get(this.itemOf(code)));
    return Object.fromEntries(this.openItems().map((key) => [key, fromText(this.items.get(key))]));
  }

  private openItems(): string[] {
    return this.items.keys().filter((item) => !SecretTexts.owns(item));
  }

  /** The codes of the portals that have a record. */
  private portals(): string[] {
    return Object.keys(recordOf(this.items.get(portalList)));
  }

  private addPortal(code: string): void {
    const portals = this.portals();
    if (portals.includes(code.toLowerCase())) return;
    const list = [...portals, code.toLowerCase()].map((portal) => [portal, true]);
    this.items.set(portalList, () => JSON.stringify(Object.fromEntries(list)));
  }

  /** Where a portal's values lie. A code that spells a key, or what every record has, must not take that item. */
  private itemOf(code: string): string {
    const name = code.toLowerCase();
    const isTaken = name in this.keys.lowerCase || /^(1$|portal_list$|portal:|inline-setting-)/.test(name);
    return isTaken ? `portal:${name}` : name;
  }

  private dropCaches(): void {
    const nothing = Object.fromEntries(this.keys.caches.map((key) => [key, undefined]));
    for (const code of [undefined, ...this.portals()]) this.setPreference(nothing, code);
  }
}

const secretName = (key: string, code: Code) => `${(code || '').toLowerCase()}/${key}`;

/** Stored true and false come back as such. */
const fromText = (value: unknown) => (value === 'true' ? true : value === 'false' ? false : value);
