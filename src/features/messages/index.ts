import { ModuleAction, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { type ItemScreenClass, registerModule, registerPagePart } from '#view/modules';
import { DOZMessage } from './actions/DOZMessage';

let page: ItemScreenClass | undefined;

/** The browser takes a moment to bring what it has loaded already; kept here, the page is there with the click. */
async function loadPage(): Promise<ItemScreenClass> {
  page ??= (await import('./reading/MessageViewContainer')).MessageViewContainer;
  return page;
}

/** Offers the screens of the secure messages, and answers whoever acts on a message that is not open. */
export function startMessages(): () => void {
  registerModule(ModuleNames.Messages, {
    list: async () => (await import('./list/MessageListController')).MessageListController,
    items: { [ModuleAction.View]: loadPage },
  });
  registerPagePart(
    'moduleSublistRegion',
    async () => (await import('./labels/LabelListController')).LabelListController,
  );
  const messages = new DOZMessage();
  // once there are rows, somebody will open one
  vent.once('get:list:complete', () => void loadPage(), messages);
  return () => messages.destroy();
}
