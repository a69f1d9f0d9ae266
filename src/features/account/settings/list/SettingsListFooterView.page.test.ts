import { expect, it } from 'vitest';
import { shownVersion } from './SettingsListFooterView';

it('shows a version of the 5 series as 6', () => {
  expect(['5.2.5', '4.5.1', '6.0.3', '5'].map(shownVersion)).toEqual(['6.2.5', '4.5.1', '6.0.3', '5']);
});
