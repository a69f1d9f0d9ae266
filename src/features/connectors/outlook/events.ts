// The requests that no other feature publishes. Those that one does are in `#model/mail/outlook`.
import type { ConnectorCallback, StatusAnswer } from '#model/mail/ConnectorAnswer';
import type { OutlookDriveItem, OutlookEvent, OutlookMessage, OutlookUser } from '#model/mail/outlook';
import type { GraphFolder } from './folderTree';
import type { Collection } from './Graph';

export interface Paging {
  skip?: number;
  top?: number;
}

export interface FolderMessagesRequest extends Paging {
  /** The folder's id. */
  folder: string;
  searchCriteria?: string;
}

export interface CalendarWindow extends Paging {
  start: Date | string;
  end: Date | string;
}

export interface Calendar {
  id: string;
  name: string;
}

export interface Site {
  siteCollection?: { hostname?: string };
}

type ListCallback<Item> = ConnectorCallback<Collection<Item>>;

declare module '#base/bus' {
  interface AppEvents {
    'outlook:get:profile': [callback?: ConnectorCallback<OutlookUser>];

    /** Calls back with the top-level folders. "outlook:list:folder:update" follows once the whole tree is read. */
    'outlook:get:folders': [callback?: ListCallback<GraphFolder>];
    'outlook:get:folder:messages': [request: FolderMessagesRequest, callback?: ListCallback<OutlookMessage>];
    /** Sends a draft as it is stored. */
    'outlook:send:messages': [mailId: string, callback?: ConnectorCallback<StatusAnswer>];

    'outlook:get:upcoming:calendar:view': [paging: Paging, callback?: ListCallback<OutlookEvent>];
    'outlook:get:past:calendar:view': [paging: Paging, callback?: ListCallback<OutlookEvent>];
    /** Ignores `paging`, and reads up to 100 events. */
    'outlook:get:upcoming:calendar:view:two:week': [paging: Paging, callback?: ListCallback<OutlookEvent>];
    'outlook:get:calendar:view': [window: CalendarWindow, callback?: ConnectorCallback<OutlookEvent[]>];
    /** Repeats what the request's callback receives. Nothing in the application subscribes to it. */
    'outlook:get:calendar:view:complete': [events: OutlookEvent[]];
    'outlook:get:calendars': [callback?: ListCallback<Calendar>];
    'outlook:get:calendar:events': [request: Paging & { calendar: string }, callback?: ListCallback<OutlookEvent>];
    'outlook:get:events': [callback?: ListCallback<OutlookEvent>];

    'outlook:get:drive': [callback?: ConnectorCallback];
    'outlook:get:drive:root': [callback?: ListCallback<OutlookDriveItem>];
    'outlook:get:drive:item': [id: string, callback?: ConnectorCallback<OutlookDriveItem>];
    /** The content is the answer's `data`, as text. */
    'outlook:get:drive:content': [id: string, callback?: ConnectorCallback<StatusAnswer>];
    'outlook:get:drive:folder': [id: string, callback?: ListCallback<OutlookDriveItem>];
    'outlook:get:sites:root': [callback?: ConnectorCallback<Site>];

    'outlook:get:users': [callback?: ListCallback<OutlookUser>];
    'outlook:get:contacts': [callback?: ConnectorCallback];
    'outlook:get:groups': [callback?: ConnectorCallback];
    'outlook:get:groups:members': [groupId: string, callback?: ListCallback<OutlookUser>];
  }
}
