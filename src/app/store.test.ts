/*
 * Tests slices and watchers on the one shared `store`, so the state that the first test leaves is
 * still there in the second.
 */
import { expect, it } from 'vitest';
import {
  type Actions,
  addSlices,
  logout,
  logoutSuccess,
  type Reducer,
  type Reducers,
  type State,
  store,
  untilSignOut,
  watch,
} from './store';

it("resets only the user's slices, once the sign-out has succeeded", () => {
  // Keeps the latest `error` and otherwise returns its state, so a reset shows as `none`.
  const last = ((state = 'none', action: { type: keyof Actions; error?: string }) =>
    action.error ?? state) as unknown as Reducer<'appState'>;
  addSlices({ theirs: untilSignOut(last), everybodys: last } as Reducers);
  store.dispatch({ type: 'REQUEST_ERROR', error: 'lost' });
  store.dispatch(logout());
  expect(store.getState()).toMatchObject({ theirs: 'lost', everybodys: 'lost' });
  store.dispatch(logoutSuccess());
  expect(store.getState()).toMatchObject({ theirs: 'none', everybodys: 'lost' });
});

it('does not call a watcher that an earlier one has just stopped', () => {
  const calls: string[] = [];
  const error = (state: State) => state.appState.error;
  const stopFirst = watch(error, () => {
    calls.push('first');
    stopSecond();
  });
  const stopSecond = watch(error, () => calls.push('second'));
  // The text must differ from the `lost` that the first test left in `appState`, or neither
  // watcher would be called.
  store.dispatch({ type: 'REQUEST_ERROR', error: 'closed' });
  stopFirst();
  expect(calls).toEqual(['first']);
});
