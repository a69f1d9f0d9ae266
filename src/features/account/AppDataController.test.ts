/*
 * Sends one request over the bus and checks the answer of a real `AppDataController`.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { vent } from '#base/bus';
import { AppDataController } from './AppDataController';

it('answers the administrator list inside the publish, with five usable pages', () => {
  const controller = new AppDataController();
  const onAnswer = vi.fn();
  vent.once('api:search:portal:admin:settings:complete', onAnswer);
  onTestFinished(() => controller.destroy());
  // The paging asked for is ignored: all 18 rows, five usable and 13 disabled, come as page 1.
  vent.pub('api:search:portal:admin:settings', { page: 2, pageSize: 5 });

  // Nothing is awaited before this, so a later answer would fail here.
  const { results, ...paging } = onAnswer.mock.lastCall![0];
  expect(paging).toEqual({ currentPage: 1, pageSize: 18, totalItems: 18, totalPages: 1 });
  expect(results.filter(({ disabled }: { disabled?: boolean }) => !disabled)).toMatchObject([
    { guid: 'dashboard', name: 'Dashboard' },
    { guid: 'add-users' },
    { guid: 'manage-users' },
    { guid: 'dlp' },
    { guid: 'auth-management', tooltipInfo: { POWEREDBY: 'powered by ' } },
  ]);
});
