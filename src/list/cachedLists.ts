import { App } from '#app/App';
import { ModuleNames } from '#app/routing/route';

/** The lists whose first page is cached, with the event that asks for a refresh and the operation that makes it. */
export const cachedLists = [
  {
    kind: 'message',
    module: ModuleNames.Messages,
    refreshEvent: 'refresh:messages:cache',
    operation: 'api:search:messages:refresh',
  },
  {
    kind: 'attachment',
    module: ModuleNames.Files,
    refreshEvent: 'refresh:attachments:cache',
    operation: 'api:search:attachments:refresh',
  },
  {
    kind: 'esignature',
    module: ModuleNames.ESignatures,
    refreshEvent: 'refresh:esignatures:cache',
    operation: 'api:search:esignatures:refresh',
  },
] as const;

export type CachedList = (typeof cachedLists)[number];

export const isOnScreen = ({ module }: CachedList): boolean => App.Globals.route?.module === module;
