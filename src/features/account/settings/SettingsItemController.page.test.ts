import { expect, it, onTestFinished, vi } from 'vitest';
import { provide } from '#app/App';
import { vent } from '#base/bus';
import { SettingsItemController } from './SettingsItemController';

it('lets the popup close while the signature page has not loaded', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  provide({ loadSignaturePage: () => Promise.reject(new Error('offline')) });
  const root = document.createElement('div');
  const page = new SettingsItemController(root, { route: { guid: 'esignature' }, changes: {} });
  onTestFinished(() => page.destroy());
  await expect.poll(() => root.querySelector('button')).not.toBeNull();
  const close = vi.fn();
  vent.pub('user:signature:close', close);
  expect(close).toHaveBeenCalledOnce();
});
