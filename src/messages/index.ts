import { ModuleAction, ModuleNames } from '../app/route';
import { type AppEvents, vent } from '../base/bus';
import { registerModule } from '../view/modules';
import { DOZMessage } from './DOZMessage';
import './events';

/** Offers the screens of the secure messages, and answers whoever acts on a message that is not open. */
export function startMessages(): () => void {
  registerModule(ModuleNames.Messages, {
    list: async () => (await import('./MessageListController')).MessageListController,
    items: { [ModuleAction.View]: async () => (await import('./MessageViewContainer')).MessageViewContainer },
  });
  const messages = new DOZMessage();
  const recall = async (...click: AppEvents['view:message:on:recall:click']) =>
    (await import('./onMessageRecallClick')).onMessageRecallClick(...click);
  vent.on('view:message:on:recall:click', recall, messages);
  return () => messages.destroy();
}
