import { combineReducers, legacy_createStore as createStore, type Store, type StoreEnhancer } from 'redux';
import type { Version } from './settings';

/** The store's state. Each feature adds its slice here and its actions to `Actions`. */
export interface State {
  appState: { error?: string; version?: typeof Version };
}

export interface Actions {
  SET_VERSION: { version: typeof Version };
  REQUEST_ERROR: { error: string };
  AUTH_LOGOUT: object;
  AUTH_LOGOUT_SUCCESS: object;
}

export type Action = { [T in keyof Actions]: { type: T } & Actions[T] }[keyof Actions];
export type Reducer<K extends keyof State> = (state: State[K] | undefined, action: Action) => State[K];
export type Reducers = { [K in keyof State]?: Reducer<K> };

const AuthTypes = { LOGOUT: 'AUTH_LOGOUT', LOGOUT_SUCCESS: 'AUTH_LOGOUT_SUCCESS' } as const;
export const logout = () => ({ type: AuthTypes.LOGOUT });
export const logoutSuccess = () => ({ type: AuthTypes.LOGOUT_SUCCESS });

/** Wraps a reducer of user data so that its slice resets at sign-out. */
export const untilSignOut =
  <K extends keyof State>(reducer: Reducer<K>): Reducer<K> =>
  (state, action) =>
    reducer(action.type === AuthTypes.LOGOUT_SUCCESS ? undefined : state, action);

const appState: Reducer<'appState'> = (state = {}, action) => {
  if (action.type === 'SET_VERSION') return { ...state, version: action.version };
  if (action.type === 'REQUEST_ERROR') return { ...state, error: action.error };
  return state;
};

const reducers: Reducers = { appState };
const combined = () => combineReducers(reducers as Record<string, (state: unknown, action: Action) => unknown>);

/** The Redux DevTools browser extension, if installed. */
const { devToolsExtension } = globalThis as { devToolsExtension?: () => StoreEnhancer };

export const store: Store<State, Action> = createStore(combined() as never, undefined, devToolsExtension?.());

/** Registers reducers at runtime, so that the store does not have to import features. */
export function addSlices(slices: Reducers): void {
  Object.assign(reducers, slices);
  store.replaceReducer(combined() as never);
}

/** Calls `onChange` when the selected value changes identity. Returns an unsubscribe function. */
export function watch<T>(select: (state: State) => T, onChange: (value: T) => void): () => void {
  let last = select(store.getState());
  let isStopped = false;
  const unsubscribe = store.subscribe(() => {
    // the store still calls a listener that was removed during the same dispatch
    if (isStopped) return;
    const next = select(store.getState());
    if (Object.is(next, last)) return;
    last = next;
    onChange(next);
  });
  return () => {
    isStopped = true;
    unsubscribe();
  };
}
