import { ModuleNames, type RouteRecord } from '#app/routing/route';
import { gmail } from './gmail';
import type { MailProvider } from './MailProvider';
import { outlook } from './outlook';

export const providerOf = ({ module }: RouteRecord): MailProvider => (module === ModuleNames.Google ? gmail : outlook);
