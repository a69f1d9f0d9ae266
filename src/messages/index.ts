import { ModuleAction, ModuleNames } from '../app/route';
import { registerModule } from '../view/modules';
import { DOZMessage } from './DOZMessage';
import './events';

/** Offers the screens of the secure messages, and answers whoever acts on a message that is not open. */
export function startMessages(): () => void {
  registerModule(ModuleNames.Messages, {
    items: { [ModuleAction.View]: async () => (await import('./MessageViewContainer')).MessageViewContainer },
  });
  const messages = new DOZMessage();
  return () => messages.destroy();
}
