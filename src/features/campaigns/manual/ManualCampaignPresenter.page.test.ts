import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { vent } from '#base/bus';
import { ServiceCampaign } from '#service/ServiceCampaign';
import { ManualCampaignPresenter } from './ManualCampaignPresenter';

const root = document.createElement('div');
const context = {};
let slides: ManualCampaignPresenter;
let alerts: Array<string | undefined>;

const slide = () => root.querySelector<HTMLElement>('.slide')?.dataset.slide;
const click = (text: string) => [...root.querySelectorAll('button')].find((one) => one.textContent === text)!.click();

beforeEach(() => {
  alerts = [];
  vent.on('alert:event', ({ title }) => alerts.push(title), context);
  document.body.append(root);
  slides = new ManualCampaignPresenter(root);
});

afterEach(() => {
  slides.destroy();
  vent.destroy(context);
  vi.restoreAllMocks();
});

it.each([
  ['Copy campaign identifier', '"campaignGuid": "c-1"'],
  ['Copy x-header', 'x-trackleaf-campaign-id:c-1'],
])('creates one campaign on a double click, and keeps its identifier until "%s" succeeds', async (label, text) => {
  const create = vi.spyOn(ServiceCampaign, 'createCampaign').mockImplementation((_, callback) => {
    callback?.({ campaignGuid: 'c-1', templateMessageGuid: 't' }, {});
    return undefined;
  });
  const write = vi
    .spyOn(navigator.clipboard, 'writeText')
    .mockResolvedValue()
    .mockRejectedValueOnce(new Error('denied'));
  click('Generate identifier');
  root.querySelector('input')!.value = 'Spring';
  click('Generate identifier');
  click('Generate identifier');
  await expect.poll(slide).toBe('generated');
  expect(create.mock.calls.map(([details]) => details)).toEqual([{ name: 'Spring', description: '', mode: 'manual' }]);

  click(label);
  await expect.poll(() => alerts).toEqual([undefined]);
  expect(slide()).toBe('generated');
  click(label);
  await expect.poll(slide).toBe('create');
  expect(write).toHaveBeenLastCalledWith(text);
  expect(alerts.at(-1)).toBe('Copy to clipboard');
});
