import type { RouteOptions, RouteRecord } from '#app/routing/route';

/** A request to show an item screen in a dialog, without changing the route. */
export interface PopupModuleRequest {
  title?: string;
  route: { parts: RouteRecord };
  options?: RouteOptions;
  /** Called when the user tries to close the dialog, which stays open until `close` is called. */
  onBeforeClose?(request: PopupModuleRequest, close: () => void): void;
  onClose?(): void;
}

declare module '#base/bus' {
  interface AppEvents {
    // --- Routes ---
    /** Opens a module's default folder. */
    'app:switch:route': [module: string];
    /** Closes the open item and returns to the list. Back doesn't lead to the item again. */
    'app:clean:route': [];
    /** Opens the default route, as for an empty URL hash. */
    'app:empty:route': [];
    /** The current route was requested again: the open item should reload. */
    'refresh:module:view:item': [];
    /**
     * Asks the compose screen to save or discard its draft, then to call the callback if given, or else retry the
     * route.
     */
    'view:compose:draft:popup:check': [route: RouteRecord, options?: RouteOptions, goOn?: () => void];
    /** Asks the compose screen for its draft's guid. */
    'get:compose:guid': [answer: (guid?: string) => void];

    // --- The main page ---
    /** Opens the main page after sign-in. */
    'launch:main:page:controller': [];
    'mainpage:rendered': [];
    /** Selects the column to show when the viewport is too narrow for all of them. */
    'make:primary': [target: Element | string | undefined];
    'prep:clear:content:region': [];
    /** Empties the item column. Change the route as well, or the column says that an item is loading. */
    'clear:content:region': [];
    'history:back': [];
    'click:back:banner': [];
    'toggle:back:banner': [isShown: boolean];
    'set:main:page:loader:print': [];
    'cancel:main:page:loader:print': [];
    'show:progress:ui': [];
    'hide:progress:ui': [];
    'popup:progress:reset': [];
    'attachments:close:drop:down': [];

    /** Opens the desktop menu for checked rows. Nothing in the application publishes it. */
    'show:content:popup': [];
    'hide:content:popup': [];

    // --- Items ---
    /** Opens an item referenced by a mail in a connected account, without changing the route. */
    'app:on:view:message': [guid: string];
    'app:on:view:esignature': [guid: string];
    'app:on:view:file': [guid: string];
    'open:popup:module': [request: PopupModuleRequest];
    'close:popup:module': [];
    /** The tracking sheet has opened, or should be hidden. */
    'view:trackleaf:init:view': [];
    'trackleaf:hide:view': [];
    'file:view:close': [];

    // --- Labels ---
    /** Adds `label` to the messages and removes the label `from`, if any. `done` receives whether all of them moved. */
    'message:move:multiple:messages': [
      guids: readonly string[],
      label: string,
      from: string | null | undefined,
      done?: (isDone: boolean) => void,
    ];
    /** Deletes the selected messages. Asks for confirmation if the deletion is permanent. */
    'message:move:multiple:message:to:delete': [];
    /** The selected items were added to the target folder or label. */
    'list:add:checked:items:complete': [];
    /** The message folders have changed. */
    'message:list:folder:update': [];
  }
}
