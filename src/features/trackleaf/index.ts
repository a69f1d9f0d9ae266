import { DraftController } from './draft/DraftController';
import { HostCommands } from './HostCommands';
import { Sheet } from './Sheet';
import { TrackleafController } from './TrackleafController';

/** Starts the sheet beside the open item. Its templates load on demand. Returns a function that stops it. */
export function startTrackleaf(): () => void {
  const sheet = new Sheet();
  const controllers = [new TrackleafController(sheet), new DraftController(sheet), new HostCommands(sheet)];
  return () => {
    for (const controller of controllers) controller.destroy();
  };
}
