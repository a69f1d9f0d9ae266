import type { SearchFilter } from '../service/search';

declare module '../base/bus' {
  interface AppEvents {
    /** Fetches the first page: softly, behind the rows on screen, or anew. The source is a hint to the service. */
    'refresh:module:list': [isSoft?: boolean, source?: string];
    'sign:attachment': [isSoft?: boolean];
    'refresh:module:list:event': [];
    /** The same past every stored answer. */
    'force:refresh:module:list': [isSoft?: boolean, source?: string];
    /** Has the stored first page fetched anew, for the next start. */
    'cache:refresh:module:list': [done?: () => void];
    'group:list:selected': [isGrouped: boolean];
    /** Narrows the list further, whatever the types of its folder. */
    'filter:search:module:list': [filter: SearchFilter];
    /** Leaves rows out of later pages; the module knows which. */
    'set:search:item:filter': [filter: string | false];
    'clean:search:item:filter': [];
    'get:search:module:list:filter': [answer: (filter: SearchFilter) => void];
    'get:module:list:class': [answer: (name: string | false) => void];
    /** The home page opens an item of its own. */
    'view:glowhall:action': [];

    /** Whether rows can be shown in groups. */
    'list:supports:grouping': [isSupported: boolean];
    /** The list was built with nothing ticked: if all are to be, they can be now. */
    'recheck:all:selected': [];
    /** A new route, or a list fetched anew: unticks all rows while their large menu covers the item. */
    'list:checked:refresh': [];
    /** A page has arrived and is on screen. */
    'get:list:complete': [isCached: boolean];
    /** The user nears the end of the rows. */
    'list:get:next:page': [];
    'list:get:next:page:complete': [];
    /** The user is active: connected accounts stay so. */
    'extend:api:refresh': [];
    /** Closes the item that is open. */
    'clear:content:region': [];

    /** Has the real-time channel tell what happens to these items. */
    'notification:subscribe': [guids: string[], type: string];
    /** An empty list of guids stands for all. */
    'notification:unsubscribe': [guids: string[], done?: () => void];
    'notification:subscribe:message:cache': [];
  }
}
