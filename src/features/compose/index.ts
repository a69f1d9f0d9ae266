import { ModuleAction, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import { afterFirstRows } from '#view/afterFirstRows';
import { registerModule } from '#view/modules';
import { startDatetimePicker } from './datetime/startDatetimePicker';
import { watchSupportRequests } from './start/supportRequest';

const loadCode = () => import('./screen/ComposeViewContainer');
const loadScreen = async () => (await loadCode()).ComposeViewContainer;

/** Registers the compose screen for secure messages and connected mailboxes. Returns a function that stops it. */
export function startCompose(): () => void {
  const { Compose, Reply, ReplyAll, Forward } = ModuleAction;
  const items = { [Compose]: loadScreen, [Reply]: loadScreen, [ReplyAll]: loadScreen, [Forward]: loadScreen };
  for (const module of [ModuleNames.Messages, ModuleNames.Outlook, ModuleNames.Google])
    registerModule(module, { items });

  const context = {};
  watchSupportRequests(context);
  const stops = [
    () => vent.destroy(context),
    startDatetimePicker(),
    afterFirstRows(async () => (await loadCode()).saveKeptDrafts()),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}
