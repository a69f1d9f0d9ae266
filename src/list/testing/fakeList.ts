import { afterEach, beforeEach, vi } from 'vitest';
import { App, provide } from '#app/App';
import type { PortalPermissionsManager } from '#app/permissions/permissionManagers';
import type { PlatformInfo } from '#app/platform/PlatformInfo';
import type { RouteChanges, RouteRecord } from '#app/routing/route';
import { addSlices, store } from '#app/store';
import { type EventName, vent } from '#base/bus';
import type { ListRequestParams } from '#service/transport/search';
import type { ListOptions, ListPage } from '../ListOptions';
import { ModuleList, type Panel } from '../ModuleList';
import { currentListActions, currentListSlice } from '../rows/currentList';
import type { ListItem } from '../rows/ListItem';

/** The bus context of the tests' subscriptions. */
export const ears = {};
/** Requests sent to the fake service, oldest first. */
export let asked: ListRequestParams[];
/** Events that the list published for other components, each as `[name, ...args]`, in order. */
export let told: unknown[][];
/** The current state of the list column. */
export let panel: Panel;
export let keyword: string | undefined;
export let isNextLoading: boolean;
export let list: ModuleList | undefined;

const forOthers = [
  'alert:event',
  'show:offline:alert',
  'show:timeout:alert',
  'view:message:on:message:bulk:delete:success',
  'list:delete:checked:items:complete',
  'list:move:checked:items:complete',
  'list:copy:checked:items:complete',
  'folder:selector:counts:updated',
] as const;

/** Sets up each test of a file with fake timers, a manually answered service and a DOM-free list column. */
export function useFakeList(): void {
  addSlices({ currentList: currentListSlice });

  beforeEach(() => {
    vi.useFakeTimers({ now: new Date(2026, 2, 5, 14) });
    provide({
      platformInfo: { isMobile: false, isMobileApp: false } as PlatformInfo,
      portalPermissionsManager: { isCampaignEnabled: false } as PortalPermissionsManager,
    });
    App.Globals.route = { module: 'm', folder: 'am' };
    delete App.Globals.lastRoute;
    asked = [];
    told = [];
    vent.on('app:set:route', (route) => go(route), ears);
    vent.on('api:search:messages', (params) => asked.push(params), ears);
    for (const event of forOthers) vent.on(event, (...args: unknown[]) => told.push([event, ...args]), ears);
  });

  afterEach(() => {
    list?.destroy();
    vent.destroy(ears);
    vi.useRealTimers();
  });
}

/** Creates a list and advances the clock until it has requested its first page. */
export function start(options: Partial<ListOptions> = {}): void {
  list = new ModuleList(
    { cmd: 'search:messages', supportFolderSelector: true, ...options },
    {
      show: (shown, { searchFilter } = {}) => {
        panel = shown;
        keyword = searchFilter;
      },
      showNextPage: (isLoading) => {
        isNextLoading = isLoading;
      },
      onLoaded: () => {},
    },
  );
  vi.advanceTimersByTime(10);
}

export const message = (number: number): ListItem => ({
  guid: `m${number}`,
  date: new Date(2026, 2, 4, 12, -number).toISOString(),
});

/** Messages `from` to `to` of a folder of 100, the newest first. */
export const pageOf = (from: number, to: number, more: ListPage = {}): ListPage => ({
  currentPage: Math.ceil(from / 25),
  pageSize: 25,
  totalItems: 100,
  totalPages: 4,
  results: Array.from({ length: to - from + 1 }, (_, place) => message(from + place)),
  ...more,
});

/** Delivers the response to a request, by default the latest. */
export function answer(page: object, request: object | null = asked.at(-1)!, command = 'search:messages'): void {
  vent.pub(`api:${command}:complete` as EventName, ...([page, request && { ...request }] as never));
}

export function go(route: RouteRecord, changes: RouteChanges = {}): void {
  App.Globals.route = { ...App.Globals.route, ...route };
  vent.pub('app:on:route', App.Globals.route, changes);
}

/** Triggers a refresh and advances the clock past the throttle. */
export function refresh(isSoft = true): void {
  vent.pub('refresh:module:list', isSoft, 'test');
  vi.advanceTimersByTime(5000);
}

export const nextPage = (): void => vent.pub('list:get:next:page');

/** Checks rows as the presenter does. */
export function tick(...guids: string[]): void {
  currentListActions.setIsChecked(true, guids);
  for (const guid of guids) vent.pub('list:checked:add', guid);
}

export function untick(...guids: string[]): void {
  currentListActions.setIsChecked(false, guids);
  for (const guid of guids) vent.pub('list:checked:remove', guid);
}

export function ticked(): string[] {
  let guids: string[] = [];
  vent.pub('list:checked:request', (answered) => {
    guids = answered.list;
  });
  return guids;
}

/** Guids of the rows on screen. */
export const shown = (): string[] =>
  store.getState().currentList.flatList.flatMap((row) => (row.isHeading ? [] : row.guid));
/** Guids of the messages `from` to `to`. */
export const numbers = (from: number, to: number): string[] =>
  Array.from({ length: to - from + 1 }, (_, place) => `m${from + place}`);
