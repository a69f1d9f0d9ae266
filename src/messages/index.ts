import { ModuleAction, ModuleNames } from '../app/route';
import { vent } from '../base/bus';
import type {} from '../list/events';
import { type ItemScreenClass, registerModule, registerPagePart } from '../view/modules';
import { DOZMessage } from './DOZMessage';
import type {} from './events';

let page: ItemScreenClass | undefined;

/** The browser takes a moment to bring what it has loaded already; kept here, the page is there with the click. */
async function loadPage(): Promise<ItemScreenClass> {
  page ??= (await import('./MessageViewContainer')).MessageViewContainer;
  return page;
}

/** Offers the screens of the secure messages, and answers whoever acts on a message that is not open. */
export function startMessages(): () => void {
  registerModule(ModuleNames.Messages, {
    list: async () => (await import('./MessageListController')).MessageListController,
    items: { [ModuleAction.View]: loadPage },
  });
  registerPagePart('moduleSublistRegion', async () => (await import('./LabelListController')).LabelListController);
  const messages = new DOZMessage();
  // once there are rows, somebody will open one
  vent.once('get:list:complete', () => void loadPage(), messages);
  return () => messages.destroy();
}
