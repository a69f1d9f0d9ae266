/** Lets a page with unsaved changes hold back a route change or a sign-out. */
export interface LeaveGuard {
  readonly hasChanges: boolean;
  /** Asks the user, and calls `leave` once `hasChanges` is false. If the user stays, `leave` is never called. */
  confirmLeave(leave: () => void): void;
}

let current: LeaveGuard | undefined;

/** Returns a function that removes the guard. */
export function setLeaveGuard(guard: LeaveGuard): () => void {
  current = guard;
  return () => {
    if (current === guard) current = undefined;
  };
}

/** The open page's guard, if that page has unsaved changes. */
export const activeLeaveGuard = (): LeaveGuard | undefined => (current?.hasChanges ? current : undefined);
