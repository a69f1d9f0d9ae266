import type { SearchFilter } from '#service/transport/search';

declare module '#base/bus' {
  interface AppEvents {
    // --- Asking for rows ---
    /** Fetches the first page: softly, behind the rows on screen, or anew. The source is a hint to the service. */
    'refresh:module:list': [isSoft?: boolean, source?: string];
    'sign:attachment': [isSoft?: boolean];
    'refresh:module:list:event': [];
    /** The same past every stored answer. */
    'force:refresh:module:list': [isSoft?: boolean, source?: string];
    /** Has the stored first page fetched anew, for the next start. */
    'cache:refresh:module:list': [done?: () => void];
    'module:list:start:auto:refresh': [];
    'module:list:stop:auto:refresh': [];
    /** The user nears the end of the rows. */
    'list:get:next:page': [];
    'list:get:next:page:complete': [];
    /** A page has arrived and is on screen. */
    'get:list:complete': [isCached: boolean];
    /** The list on screen has been drawn with other rows. */
    'module:listview:rendered': [];

    // --- What the list shows ---
    'search:module:list': [search: { keyword?: string; reset?: boolean; source?: string }];
    /** Narrows the list further, whatever the types of its folder. */
    'filter:search:module:list': [filter: SearchFilter];
    /** Leaves rows out of later pages; the module knows which. */
    'set:search:item:filter': [filter: string | false];
    'clean:search:item:filter': [];
    /** Answer at once: with the filter, and with the kind of items that it lets through. */
    'get:search:module:list:filter': [answer: (filter: SearchFilter) => void];
    'get:search:module:list:filter:type': [answer: (types: SearchFilter['types'] | false) => void];
    'get:module:list:class': [answer: (name: string | false) => void];
    /** Whether rows can be shown in groups. */
    'list:supports:grouping': [isSupported: boolean];
    'group:list:selected': [isGrouped: boolean];

    // --- Ticked rows ---
    /** Ticks all rows, or takes all ticks away. */
    'check:all:selected': [isChecked: boolean];
    /** Ticks or unticks the row of the message that is open. */
    'list:checked:add:from:message:view': [guid: string];
    /** A row has been ticked or unticked: the list keeps count. */
    'list:checked:add': [guid: string];
    'list:checked:remove': [guid: string];
    /** How many rows are ticked, and which menu serves them. A list that starts anew tells the 0 alone. */
    'list:checked:count': [
      count: number,
      supportPopupMenu?: boolean,
      supportCheckboxSelect?: boolean,
      supportDesktopPopupMenu?: boolean,
      desktopDisableSupportFolders?: string[],
    ];
    /** A new route, or a list fetched anew: unticks all rows while their large menu covers the item. */
    'list:checked:refresh': [];
    /** The box that ticks all rows is to be empty. */
    'list:reset:select:all': [];
    /** The list was built with nothing ticked: if all are to be, they can be now. */
    'recheck:all:selected': [];
    /** From the trash, `isForever` deletes for good; else the items go there, or back. */
    'list:delete:checked:items': [isForever: boolean];
    /** Moves the items to a folder or label, the ticked ones unless guids are given. */
    'list:move:checked:items': [target: string | false, guids?: string[]];

    // --- Around the list ---
    /** A click that closes whatever menu is open. */
    'click:body': [event: Event];
    /** Opens a new message. */
    'click:compose:button': [];
    /** Closes the item that is open. */
    'clear:content:region': [];
    /** The home page makes room for an item. */
    'remove:glowhall': [];
    /** The home page opens an item of its own. */
    'view:glowhall:action': [];

    // --- Connections ---
    /** The user is active: connected accounts stay so. */
    'extend:api:refresh': [];
    /** Has the real-time channel tell what happens to these items. */
    'notification:subscribe': [guids: string[], type: string];
    /** An empty list of guids stands for all. */
    'notification:unsubscribe': [guids: string[], done?: () => void];
    'notification:subscribe:message:cache': [];
  }
}
