import { ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { hasKeptWork } from '#service/session/keptWork';
import { afterFirstRows } from '#view/afterFirstRows';
import { registerHomePage, registerModule } from '#view/modules';
import { onAnyClose } from '#view/windows/onAnyClose';

/** Registers the Campaigns module and its slides on the home screen. Returns a function that stops it. */
export function startCampaigns(): () => void {
  registerModule(ModuleNames.Campaigns, {
    list: async () => (await import('./list/EcampaignListController')).EcampaignListController,
    items: { '*': async () => (await import('./editor/EcampaignItemPresenter')).EcampaignItemPresenter },
  });
  registerHomePage('campaign', async () => (await import('./manual/ManualCampaignPresenter')).ManualCampaignPresenter);
  vent.on('show:problem:alert', showProblem);
  const stopKept = afterFirstRows(async () => {
    if (hasKeptWork('campaign')) await (await import('./editor/keptCampaigns')).saveKeptCampaigns();
  });
  return () => {
    stopKept();
    vent.off('show:problem:alert', showProblem);
  };
}

function showProblem(error: string): void {
  const { TITLE, TEXT, CONFIRM } = Locale.ViewMessage.PROBLEM;
  const close = () => vent.pub('app:clean:route');
  vent.pub('alert:event', { title: TITLE, text: error || TEXT, confirmText: CONFIRM, ...onAnyClose(close) });
}
