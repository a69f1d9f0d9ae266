import { bareGuid } from './guid';

/** A map in which a guid finds its entry with or without dashes, in any letter case. `keys()` gives bare guids. */
export class GuidMap<Value> extends Map<string, Value> {
  override get(guid: string): Value | undefined {
    return super.get(bareGuid(guid));
  }

  override has(guid: string): boolean {
    return super.has(bareGuid(guid));
  }

  override set(guid: string, value: Value): this {
    return super.set(bareGuid(guid), value);
  }

  override delete(guid: string): boolean {
    return super.delete(bareGuid(guid));
  }
}
