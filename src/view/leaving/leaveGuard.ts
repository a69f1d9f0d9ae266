import { enterWork, type Work } from '#app/unsavedWork';

/** Lets a page with unsaved changes hold back a route change or a sign-out. */
export interface LeaveGuard extends Pick<Work, 'saveLast'> {
  readonly hasChanges: boolean;
  /** Asks the user, and calls `leave` once `hasChanges` is false. If the user stays, `leave` is never called. */
  confirmLeave(leave: () => void): void;
}

let current: LeaveGuard | undefined;

/** Also enters the page into the list of unsaved work. Returns a function that removes both. */
export function setLeaveGuard(guard: LeaveGuard): () => void {
  current = guard;
  const lifetime = new AbortController();
  const saveLast = guard.saveLast && (() => guard.saveLast?.());
  enterWork({ isUnsaved: () => guard.hasChanges, saveLast }, lifetime.signal);
  return () => {
    lifetime.abort();
    if (current === guard) current = undefined;
  };
}

/** The open page's guard, if that page has unsaved changes. */
export const activeLeaveGuard = (): LeaveGuard | undefined => (current?.hasChanges ? current : undefined);
