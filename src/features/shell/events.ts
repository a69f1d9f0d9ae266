import type { RouteOptions, RouteRecord } from '#app/routing/route';

/** Asks for an item screen in a window over the page; the route stays. */
export interface PopupModuleRequest {
  title?: string;
  route: { parts: RouteRecord };
  options?: RouteOptions;
  /** Decides when the window closes after the user's wish. */
  onBeforeClose?(request: PopupModuleRequest, close: () => void): void;
  onClose?(): void;
}

declare module '#base/bus' {
  interface AppEvents {
    // --- Routes ---
    /** Opens a module, in its first folder. */
    'app:switch:route': [module: string];
    /** Goes back to the list. */
    'app:clean:route': [];
    /** Opens what the empty address stands for. */
    'app:empty:route': [];
    /** The route was asked for again: the open item reads itself anew. */
    'refresh:module:view:item': [];
    /** The open composition settles its draft, then asks for this route again; or calls back, where it is given. */
    'view:compose:draft:popup:check': [route: RouteRecord, options?: RouteOptions, goOn?: () => void];
    /** The open composition answers with the guid of its draft. */
    'get:compose:guid': [answer: (guid?: string) => void];

    // --- The main page ---
    /** The user is signed in: the main page opens. */
    'launch:main:page:controller': [];
    'mainpage:before:render': [];
    'mainpage:rendered': [];
    /** Brings a column to the front where there is no room for all. */
    'make:primary': [target: Element | string | undefined];
    'prep:clear:content:region': [];
    'history:back': [];
    'click:back:banner': [];
    'toggle:back:banner': [isShown: boolean];
    'set:main:page:loader:print': [];
    'cancel:main:page:loader:print': [];
    'show:progress:ui': [];
    'hide:progress:ui': [];
    'popup:progress:reset': [];
    'attachments:close:drop:down': [];
    'load:dashboard:after:localecomplete': [];

    // --- Items ---
    /** Opens an item that a mail of another account holds; the route stays. */
    'app:on:view:message': [guid: string];
    'app:on:view:esignature': [guid: string];
    'app:on:view:outlook:event:message': [guid: string];
    'app:on:view:google:event:message': [guid: string];
    'open:popup:module': [request: PopupModuleRequest];
    'close:popup:module': [];
    /** The tracking sheet has opened, or is to go to the back. */
    'view:trackleaf:init:view': [];
    'trackleaf:hide:view': [];
    'file:view:close': [];

    // --- Labels ---
    /** Moves messages into a label and, when they stood in one, out of it. Calls back with whether all of them moved. */
    'message:move:multiple:messages': [
      guids: readonly string[],
      label: string,
      from: string | null | undefined,
      done?: (isDone: boolean) => void,
    ];
    /** Deletes the ticked messages; where that is for good, the user is asked first. */
    'message:move:multiple:message:to:delete': [];
    /** The ticked items are in their new place. */
    'list:add:checked:items:complete': [];
    /** The folders of the messages are others now. */
    'message:list:folder:update': [];
  }
}
