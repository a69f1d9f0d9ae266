import { startMessages } from '../messages';
import { startDesktopNotices } from '../notices/startDesktopNotices';
import { bindEvent, unbindEvent } from '../service';

/** Starts the rooms behind the sign-in, in this order. Returns the end of it. */
export function startRooms(): () => void {
  bindEvent();
  const ends = [unbindEvent, startDesktopNotices(), startMessages()];
  return () => {
    for (const end of ends) end();
  };
}
