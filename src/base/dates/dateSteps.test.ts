import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import * as steps from './dateSteps';

beforeEach(() => void vi.stubEnv('TZ', 'Europe/Berlin'));
afterEach(() => void vi.unstubAllEnvs());

const local = (text: string) => new Date(text);

it.each([
  // Daylight saving time began on Sunday, 27 March 2016, at 2:00.
  { step: steps.getTodayNoon, from: '2016-03-27T20:10', to: '2016-03-27T12:00' },
  { step: steps.getTomorrow, from: '2016-03-27T20:10', to: '2016-03-28T00:00' },
  { step: steps.getYesterday, from: '2016-03-28T20:10', to: '2016-03-27T00:00' },
  { step: steps.getEndOfDay, from: '2016-03-27T20:10', to: '2016-03-27T23:59:59.999' },
  { step: steps.getFirstDay, from: '2016-03-29T20:10', to: '2016-03-27T00:00' },
  { step: steps.getFirstDay, from: '2016-03-27T20:10', to: '2016-03-27T00:00' },
  { step: steps.getFirstDayOfMonth, from: '2016-03-31T20:10', to: '2016-03-01T00:00' },
  { step: steps.getLastWeek, from: '2016-03-30T20:10', to: '2016-03-23T20:10' },
  { step: steps.getLastMonth, from: '2016-01-15T10:00', to: '2015-12-01T10:00' },
  { step: steps.getNextMonth, from: '2016-12-31T10:00', to: '2017-01-01T10:00' },
  { step: steps.getNextYear, from: '2016-02-29T10:00', to: '2017-03-01T00:00' },
])('$step.name of $from is $to', ({ step, from, to }) => {
  const date = local(from);
  expect(step(date)).toEqual(local(to));
  expect(date).toEqual(local(from));
});

it('writes a date in UTC without a zone', () => {
  expect(steps.getISO8601(new Date(Date.UTC(2016, 2, 7, 8, 4, 3, 250)))).toBe('2016-03-07T08:04:03.0000000');
});
