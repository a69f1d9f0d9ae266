import { expect, it } from 'vitest';
import { countText } from './counts';

it('gives no blind copy away that the service has counted', () => {
  expect([countText(2, 3), countText(4, 3)]).toEqual(['2 of 3', '3 of 3']);
});
