import { expect, it } from 'vitest';
import { getTrackingId, getTrackingIdAlias, type TrackedKind } from './trackingAliases';

it.each<[string, TrackedKind, string]>([
  ['Forwarded', 'message', 'fw'],
  ['forward', 'message', 'fw'],
  ['printed', 'message', ''],
  ['previewed', 'message', ''],
  ['printed', 'file', 'pt'],
])('maps the id %s of a %s to "%s"', (id, kind, alias) => {
  expect(getTrackingIdAlias(id, kind)).toBe(alias);
});

it.each<[string | null, TrackedKind, string | false]>([
  ['RV', 'message', 'MessageReceived'],
  ['dl', 'message', 'MessageDeleted'],
  ['dl', 'file', 'AttachmentDownloaded'],
  ['pv', 'message', false],
  [null, 'file', false],
])('maps the alias %s of a %s to %s', (alias, kind, type) => {
  expect(getTrackingId(alias, kind)).toBe(type);
});
