import type { SearchFilter } from '../service/search';

declare module '../base/bus' {
  interface AppEvents {
    /** The list on screen has been drawn with other rows. */
    'module:listview:rendered': [];

    /** A click that closes whatever menu is open. */
    'click:body': [event: Event];
    /** The home page makes room for an item. */
    'remove:glowhall': [];
    /** Opens a new message. */
    'click:compose:button': [];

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
    /** The box that ticks all rows is to be empty. */
    'list:reset:select:all': [];
    /** From the trash, `isForever` deletes for good; else the items go there, or back. */
    'list:delete:checked:items': [isForever: boolean];
    /** Moves the items to a folder or label, the ticked ones unless guids are given. */
    'list:move:checked:items': [target: string | false, guids?: string[]];

    /** Answers at once with the kind of items that the list shows. */
    'get:search:module:list:filter:type': [answer: (types: SearchFilter['types'] | false) => void];
    'search:module:list': [search: { keyword?: string; reset?: boolean; source?: string }];
    'module:list:start:auto:refresh': [];
    'module:list:stop:auto:refresh': [];
  }
}
