import { App } from '#app/App';
import { Folders, ModuleNames } from '#app/routing/route';
import { vent } from '#base/bus';
import type { GooglePerson } from '#model/mail/google';
import type { ListRequestParams } from '#service/transport/search';
import { singlePage } from '../account/paging';
import type { SearchAnswer } from '../account/serve';
import type { GoogleApi } from './GoogleApi';
import { queryOf, serveList } from './pages';

const wanted = { 'requestMask.includeField': 'person.emailAddresses,person.photos,person.names', pageSize: 1000 };

/** The user's Google contacts, read once for each connection. */
export class Contacts {
  private people?: GooglePerson[];

  constructor(private readonly api: GoogleApi) {
    const { account } = api;
    const emptyPage = () => singlePage([]);
    serveList(account, 'api:search:google:contacts', (request) => this.search(request), emptyPage);
    vent.on('google:status', () => this.chooseDefaultFolder(), account);
    vent.on('portal:permissions:update', () => this.chooseDefaultFolder(), account);
  }

  clear(): void {
    this.people = undefined;
  }

  private chooseDefaultFolder(): void {
    const { account, tokenInfo } = this.api;
    const hasAccess = account.loggedIn && (tokenInfo?.scope ?? 'contacts').includes('contacts');
    const isShown = hasAccess && App.portalPermissionsManager.isGoogleConnectivityEnabled;
    Folders[ModuleNames.Contacts]!.default = isShown ? 'Google' : 'All';
  }

  private async search({ pageSize }: ListRequestParams): Promise<SearchAnswer> {
    const resource = `/people/me/connections${queryOf(wanted)}`;
    const people = this.people ?? (await this.api.getAll<GooglePerson>('people', resource, 'connections'));
    if ('error' in people) return people;
    this.people = people;
    return { ...singlePage(people), pageSize: pageSize ?? people.length };
  }
}
