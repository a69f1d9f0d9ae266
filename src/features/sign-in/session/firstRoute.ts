import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { Folders, ModuleAction, ModuleNames, type RouteRecord } from '#app/routing/route';

const answers = { reply: ModuleAction.Reply, replyall: ModuleAction.ReplyAll, forward: ModuleAction.Forward };

/** The initial route requested by a host page, extension or link. Clears the request, so it applies only once. */
export function firstRoute(): RouteRecord | undefined {
  const { action, messageId } = App.getPref();
  const guid = QueryString.get('mg') || messageId || undefined;
  App.setPref({ action: false, messageId: false });
  QueryString.cleanItem('mg');

  const module = ModuleNames.Messages;
  const folder = Folders[module]?.byName.Inbox;
  if (action === 'compose') return { module, folder, action: ModuleAction.Compose };
  if (!guid) return undefined;
  if (action && action in answers) return { module, folder, action: answers[action as keyof typeof answers], guid };
  return { module, action: ModuleAction.View, guid };
}
