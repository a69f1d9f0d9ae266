import type { Act, Arrival } from '../vault/arrival.ts';
import { petra } from './cast.ts';
import { ago } from './time.ts';

const growers = Array.from({ length: 25 }, (_, index) => `grower${index + 1}@orchards.example`);
const eagerReader: Act[] = ['review', 'read', 'print', 'read'];

/** A message with more recipients than the sheet shows at first, and more events than fit on one page of results. */
export const circular = (): Arrival[] => [
  {
    key: 'growers',
    from: petra,
    to: growers,
    date: ago(75, '09:30'),
    subject: 'To all growers: the harvest declaration',
    body: '<p>Dear growers,</p><p>the declaration is due at the end of the month, whatever the weather.</p><p>Petra</p>',
    acts: Object.fromEntries(growers.slice(0, 21).map((grower) => [grower, eagerReader])),
  },
];
