import { Sheet } from './Sheet';
import { TrackleafController } from './TrackleafController';

/** Starts the sheet beside the open item. Its templates load on demand. Returns a function that stops it. */
export function startTrackleaf(): () => void {
  const controller = new TrackleafController(new Sheet());
  return () => controller.destroy();
}
