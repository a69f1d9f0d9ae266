import { expect, it } from 'vitest';
import { draftFor } from '../draft/Draft';
import { locksOf } from './locks';

it.each([
  ['a restricted new message', 'm', 'c', { mailRestriction: true }, 'to cc bcc | Toggles'],
  ['a restricted reply', 'm', 'r', { mailRestriction: true }, 'to cc bcc | Bubbles Titles Picker Toggles Subject'],
  ['a restricted forward', 'm', 'f', { mailRestriction: true }, 'to cc bcc | Bubbles Titles Toggles Subject'],
  ['a reply', 'm', 'r', {}, ' | '],
  ['an unencrypted reply', 'o', 'r', {}, 'to | Bubbles Titles Picker Toggles Subject'],
  [
    'a guest’s unencrypted reply to all',
    'o',
    'ra',
    { isGuest: true },
    'cc bcc | Bubbles Titles Picker Toggles Subject',
  ],
  ['an unencrypted forward', 'o', 'f', {}, ' | Toggles Subject'],
])('locks %s', (_, module, action, user, expected) => {
  const route = { module, action, guid: action === 'c' ? null : 'parent' };
  const draft = { ...draftFor(route), mode: module === 'm' ? 'secure' : 'basic' } as const;
  const locks = locksOf(draft, route, { mailRestriction: false, isGuest: false, ...user });
  const locked = Object.entries(locks).flatMap(
    ([name, isOn]) => (isOn && /(\p{Lu}\w+)(?:Locked|Hidden)/u.exec(name)?.[1]) || [],
  );
  expect(`${locks.disabledFields.join(' ')} | ${locked.join(' ')}`).toBe(expected);
});
