import { startMessages } from '#features/messages/index';
import { startDesktopNotices } from '#features/notices/startDesktopNotices';
import { bindEvent, unbindEvent } from '#service/index';

/** Starts the rooms behind the sign-in, in this order. Returns the end of it. */
export function startFeatures(): () => void {
  bindEvent();
  const ends = [unbindEvent, startDesktopNotices(), startMessages()];
  return () => {
    for (const end of ends) end();
  };
}
