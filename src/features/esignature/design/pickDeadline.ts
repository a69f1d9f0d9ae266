import { App } from '#app/App';
import { store } from '#app/store';
import { vent } from '#base/bus';
import { dateUtils } from '#base/dates/dateUtils';
import { deadlinePickerTexts, defaultDeadline, setDeadline } from '#widgets/files/draft/deadline';

/** Lets the user set or remove the deadline of the document in the design view, and stores it at once. */
export function pickDeadline(guid: string, signal: AbortSignal): void {
  const { deadline } = store.getState().esignature;
  const proposed = deadline && dateUtils.isPastTime(deadline) ? Date.now() : deadline || defaultDeadline();
  const options = { ...deadlinePickerTexts(), defaultDate: proposed };
  vent.pub('view:compose:show:datetime:picker', options, async (isConfirmed, date) => {
    if (signal.aborted) return;
    const picked = isConfirmed ? date : null;
    App.isEsignDesignChanges = true;
    if ((await setDeadline(guid, picked)) && !signal.aborted)
      store.dispatch({ type: 'SET_DEADLINE', deadline: picked });
  });
}
