import {
  applyMiddleware,
  combineReducers,
  compose,
  legacy_createStore as createStore,
  type Store,
  type StoreEnhancer,
} from 'redux';
import { type ThunkDispatch, thunk } from 'redux-thunk';
import { provide } from './App';
import type { Version } from './settings';

/** What the presenters draw, slice by slice. A room adds its slice, and its actions by type with their fields. */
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
type AppStore = Store<State, Action> & { dispatch: ThunkDispatch<State, undefined, Action> };

declare module './App' {
  interface Application {
    store: AppStore;
    /** Whether the program runs for users, and not for its developers. */
    isProduction: boolean;
  }
}

export const AuthTypes = { LOGOUT: 'AUTH_LOGOUT', LOGOUT_SUCCESS: 'AUTH_LOGOUT_SUCCESS' } as const;
export const logout = () => ({ type: AuthTypes.LOGOUT });
export const logoutSuccess = () => ({ type: AuthTypes.LOGOUT_SUCCESS });

/** Makes a slice start anew once the user has signed out, for slices that hold what is theirs. */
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

/** The browser's own tool for looking into the store, where a developer installed it. */
const { devToolsExtension } = globalThis as { devToolsExtension?: () => StoreEnhancer };
const enhancers = [applyMiddleware(thunk), ...(devToolsExtension ? [devToolsExtension()] : [])];

export const store = createStore(
  combined() as never,
  undefined,
  compose(...enhancers) as StoreEnhancer,
) as unknown as AppStore;
provide({ store, isProduction: true });

/** Puts slices into the store. The start hands them in, so that no lower room imports a feature. */
export function addSlices(slices: Reducers): void {
  Object.assign(reducers, slices);
  store.replaceReducer(combined() as never);
}

/** Calls back whenever what `select` reads has become another record; returns the end of the watch. */
export function watch<T>(select: (state: State) => T, onChange: (value: T) => void): () => void {
  let last = select(store.getState());
  return store.subscribe(() => {
    const next = select(store.getState());
    if (Object.is(next, last)) return;
    last = next;
    onChange(next);
  });
}
