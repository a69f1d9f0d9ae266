import { expect, it } from 'vitest';
import { flagsOf, getPollingFrequency } from './pageRules';

it.each([
  ['open', undefined, ['isEditing']],
  ['open', 'NotStarted', ['exists', 'isEditing', 'canAttach', 'canStart']],
  ['starting', 'NotStarted', ['exists', 'canStart']],
  ['open', 'inprogress', ['exists', 'isReadOnly', 'started', 'ranBefore', 'isPolled']],
  ['open', 'Completed', ['exists', 'isReadOnly', 'completed', 'ranBefore']],
  ['open', 'Failed', ['exists', 'isReadOnly', 'canStart', 'ranBefore']],
  ['open', 'Stopped', ['exists', 'isReadOnly', 'canStart', 'ranBefore']],
  ['open', 'Paused', ['exists', 'isReadOnly', 'isPolled']],
] as const)('sets the flags of the phase %s with the status %s', (phase, status, names) => {
  const flags = Object.entries(flagsOf(phase, { status }));
  expect(flags.filter(([, isOn]) => isOn).map(([name]) => name)).toEqual(names);
});

it.each([
  [undefined, 20_000],
  [10, 20_000],
  [100, 50_000],
  [5000, 1_200_000],
])('polls a campaign of %s recipients every %i ms', (recipients, interval) => {
  expect(getPollingFrequency(recipients)).toBe(interval);
});
