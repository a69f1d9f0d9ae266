import type { UserTrackingPayload } from '#service/ServiceTracking';

/** A text field of an unchecked payload. Undefined if the payload is no record, or the field is no text. */
export function textField(payload: unknown, name: string): string | undefined {
  const value = (payload as Record<string, unknown> | null | undefined)?.[name];
  return typeof value === 'string' ? value : undefined;
}

/** Treats a field that is no text as missing, so that subscribers can rely on the declared types. */
export function readTrackingPayload(payload: unknown): UserTrackingPayload | undefined {
  const Type = textField(payload, 'Type');
  if (!Type) return undefined;
  return {
    Type,
    AssetGuid: textField(payload, 'AssetGuid') ?? '',
    AssetName: textField(payload, 'AssetName'),
    RelatedMessageGuid: textField(payload, 'RelatedMessageGuid'),
    UserEmail: textField(payload, 'UserEmail'),
    UserName: textField(payload, 'UserName'),
    Timestamp: textField(payload, 'Timestamp') ?? new Date().toISOString(),
  };
}
