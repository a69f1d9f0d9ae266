import { recordOf } from '#base/recordOf';
import { Items, serialize } from '#base/storage/Items';
import { SecretTexts } from '#base/storage/SecretTexts';
import { PortalRecords } from './PortalRecords';

type Values = Record<string, unknown>;
/** A case-insensitive portal code. A falsy value selects the global scope. */
type Code = string | false | undefined;

export interface PreferenceKeys {
  /** Keys that hold credentials; stored encrypted. */
  secrets: readonly string[];
  /** Keys of earlier versions; removed at start. */
  former: readonly string[];
  /** An object with every all-lower-case key. These could collide with a portal code. */
  lowerCase: object;
}

const portalList = 'portal_list';
const answerPrefix = 'answer:';

/**
 * Persistent preferences. A portal's values are stored together as JSON under its code. Each global value is a storage
 * item of its own and is read back as a string or boolean.
 *
 * Cached responses are long and change often, so each is an item of its own in either scope.
 */
export class PreferenceStore {
  private readonly items: Items;
  readonly secrets: SecretTexts;
  private readonly portalRecords: PortalRecords;

  constructor(
    storage: Storage | undefined,
    private readonly keys: PreferenceKeys,
  ) {
    this.items = new Items(storage, () => this.dropAnswers(answerPrefix));
    this.secrets = new SecretTexts(this.items);
    this.portalRecords = new PortalRecords(this.items);
  }

  /** Decrypts the secrets, which read as absent until then. Secrets found in plain text are encrypted. */
  async load(): Promise<void> {
    this.portalRecords.follow();
    await this.secrets.load();
    for (const code of [undefined, ...this.portals()]) {
      const record = this.record(code);
      const open = this.keys.secrets.filter((key) => record[key]).map((key) => [key, record[key]]);
      this.setPreference({ ...without(this.keys.former), ...Object.fromEntries(open) }, code);
    }
  }

  /** Resolves when pending secrets are stored. Other values are stored synchronously. */
  saved(): Promise<void> {
    return this.secrets.saved();
  }

  /** Nested objects are shared between calls: copy one before changing it. */
  getPreference(code?: Code): Values {
    const secrets = this.keys.secrets.map((key) => [key, this.secrets.get(scopedName(key, code))] as const);
    const open = secrets.flatMap(([key, text]) => (text === undefined ? [] : [[key, JSON.parse(text)]]));
    return { ...this.record(code), ...Object.fromEntries(open) };
  }

  /** Merges values into a scope. Undefined removes a key; in the global scope null does too. */
  setPreference(values: Values, code?: Code): void {
    const open = { ...values };
    for (const key of this.keys.secrets.filter((secret) => secret in values)) {
      const value = values[key];
      if (value) {
        this.secrets.set(scopedName(key, code), JSON.stringify(code ? value : fromText(serialize(value))));
        open[key] = undefined;
      }
      // Falsy values need no encryption, so a sign-out is stored synchronously.
      else this.secrets.delete(scopedName(key, code));
    }
    if (code) {
      this.addPortal(code);
      this.portalRecords.change(this.itemOf(code), open);
    } else
      for (const [key, value] of Object.entries(open))
        if (value === null || value === undefined) this.items.delete(key);
        else this.items.set(key, value);
  }

  /** The text of a cached response. It is missing once the storage has been full. */
  getAnswer(key: string, code?: Code): unknown {
    return this.items.get(answerPrefix + scopedName(key, code));
  }

  /** Without a text, removes the response. */
  setAnswer(key: string, text: string | undefined, code?: Code): void {
    const item = answerPrefix + scopedName(key, code);
    if (text === undefined) this.items.delete(item);
    else this.items.set(item, text);
  }

  /** Removes a scope's cached responses, except for those of the `kept` keys. */
  clearAnswers(code?: Code, kept: readonly string[] = []): void {
    this.dropAnswers(
      answerPrefix + scopedName('', code),
      kept.map((key) => answerPrefix + scopedName(key, code)),
    );
  }

  /** Clears a portal's scope or the global scope, except for the language and support level. */
  clear(code?: Code): void {
    this.clearAnswers(code);
    const { lang, supportLevel, ...record } = this.record(code);
    for (const key of this.keys.secrets) this.secrets.delete(scopedName(key, code));
    const kept = { lang: lang || 'en', supportLevel: supportLevel || '3' };
    if (code) this.setPreference({ ...without(Object.keys(record)), ...kept }, code);
    else {
      const others = new Set([portalList, ...this.portals().map((portal) => this.itemOf(portal))]);
      for (const key of this.openItems()) if (!others.has(key)) this.items.delete(key);
      this.setPreference(kept);
    }
  }

  private record(code: Code): Values {
    if (code) return this.portalRecords.get(this.itemOf(code));
    return Object.fromEntries(this.openItems().map((key) => [key, fromText(this.items.get(key))]));
  }

  private openItems(): string[] {
    return this.items.keys().filter((item) => !SecretTexts.owns(item) && !item.startsWith(answerPrefix));
  }

  /** The codes of the portals with stored preferences. */
  portals(): string[] {
    return Object.keys(recordOf(this.items.get(portalList)));
  }

  private addPortal(code: string): void {
    const portals = this.portals();
    if (portals.includes(code.toLowerCase())) return;
    const list = [...portals, code.toLowerCase()].map((portal) => [portal, true]);
    this.items.set(portalList, JSON.stringify(Object.fromEntries(list)));
  }

  /**
   * The storage key of a portal. Prefixed if the code would collide with another key or an `Object.prototype` member.
   */
  private itemOf(code: string): string {
    const name = code.toLowerCase();
    const isTaken = name in this.keys.lowerCase || /^(1$|portal_list$|portal:|inline-setting-)/.test(name);
    return isTaken ? `portal:${name}` : name;
  }

  private dropAnswers(prefix: string, kept: readonly string[] = []): void {
    for (const item of this.items.keys()) if (item.startsWith(prefix) && !kept.includes(item)) this.items.delete(item);
  }
}

const without = (keys: readonly string[]): Values => Object.fromEntries(keys.map((key) => [key, undefined]));

const scopedName = (key: string, code: Code) => `${(code || '').toLowerCase()}/${key}`;

const fromText = (value: unknown) => (value === 'true' ? true : value === 'false' ? false : value);
