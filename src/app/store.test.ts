import { expect, it } from 'vitest';
import { type Actions, addSlices, logoutSuccess, type Reducer, type Reducers, store, untilSignOut } from './store';

it("resets only the user's slices at sign-out", () => {
  const last = ((state = 'none', action: { type: keyof Actions; error?: string }) =>
    action.error ?? state) as unknown as Reducer<'appState'>;
  addSlices({ theirs: untilSignOut(last), everybodys: last } as Reducers);
  store.dispatch({ type: 'REQUEST_ERROR', error: 'lost' });
  store.dispatch(logoutSuccess());
  expect(store.getState()).toMatchObject({ theirs: 'none', everybodys: 'lost' });
});
