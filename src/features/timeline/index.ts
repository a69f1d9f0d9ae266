import { ModuleAction, ModuleNames } from '#app/routing/route';
import { registerModule } from '#view/modules';

/** Registers the Timeline module and the page with one item's history. They hold nothing that needs stopping. */
export function startTimeline(): () => void {
  const { Messages, Files, ESignatures, Outlook, Google, Timeline } = ModuleNames;
  const loadHistory = async () => (await import('./TimeLineTableController')).TimeLineTableController;
  for (const module of [Messages, Files, ESignatures, Outlook, Google, Timeline])
    registerModule(module, { items: { [ModuleAction.Timeline]: loadHistory } });
  registerModule(Timeline, { list: async () => (await import('./TimeLineListController')).TimeLineListController });
  return () => {};
}
