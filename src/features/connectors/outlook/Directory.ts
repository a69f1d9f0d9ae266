import { vent } from '#base/bus';
import type { ConnectorAnswer } from '#model/mail/ConnectorAnswer';
import type { OutlookUser } from '#model/mail/outlook';
import { path } from '#service/transport/path';
import { singlePage } from '../account/paging';
import { type BytesAnswer, isOutage, readBytes } from '../account/send';
import { serve, serveSearch } from '../account/serve';
import { tableOf } from '../account/tableOf';
import type { Collection, Graph } from './Graph';

export interface PhotoMeta {
  '@odata.mediaContentType'?: string;
}

/** `meta` is false if the picture that the metadata announced is missing. */
type DirectoryUser = OutlookUser & { meta?: PhotoMeta | false };

/** How many people get their photos. Each takes two requests, and an organization may have thousands of people. */
const photoLimit = 100;

const keyOf = ({ mail, userPrincipalName }: OutlookUser) => mail || userPrincipalName || '';

/** The people of the user's organization, with their photos. */
export class Directory {
  /** By email address. */
  userHash = tableOf<DirectoryUser>();
  private users?: DirectoryUser[];

  constructor(private readonly graph: Graph) {
    serveSearch(
      graph.account,
      'api:search:outlook:contacts',
      async ({ pageSize }) => {
        const answer = this.users ? undefined : await this.getUsers();
        if (answer?.error && isOutage(answer)) return answer;
        return { ...singlePage(this.users ?? []), ...(pageSize && { pageSize }) };
      },
      () => singlePage([]),
    );
    serve(graph.account, {
      'outlook:get:users': () => this.getUsers(),
      'outlook:get:contacts': async () => {
        const answer = await graph.get('me/contacts?$select=photo');
        if (!answer.error) void this.getUsers();
        return answer;
      },
      'outlook:get:groups': () => graph.get('groups'),
      'outlook:get:groups:members': (id) => graph.get(path`groups/${id}/members`),
    });
  }

  getPhotoMeta(userId: string): Promise<ConnectorAnswer<PhotoMeta>> {
    return this.graph.get(path`users/${userId}/photo`);
  }

  /** `data` is an object URL, which the caller revokes. */
  async getPhoto(userId: string): Promise<ConnectorAnswer<{ status: number; data: string }>> {
    const answer = await this.graph.get<BytesAnswer>(path`users/${userId}/photo/$value`, { read: readBytes });
    return answer.error ? answer : { ...answer, data: URL.createObjectURL(answer.data) };
  }

  clear(): void {
    for (const { photo } of this.users ?? []) if (photo?.data) URL.revokeObjectURL(photo.data);
    this.users = undefined;
    this.userHash = tableOf();
  }

  private async getUsers(): Promise<ConnectorAnswer<Collection<OutlookUser>>> {
    const answer = await this.graph.getAll<OutlookUser>('users?$top=999');
    if (answer.error) return answer;
    this.clear();
    this.users = answer.value;
    this.userHash = tableOf(this.users.map((user) => [keyOf(user), user]));
    for (const user of this.users.slice(0, photoLimit)) void this.updateUserPhoto(user);
    return answer;
  }

  private async updateUserPhoto(user: DirectoryUser): Promise<void> {
    const meta = await this.getPhotoMeta(user.id);
    if (meta.error || !meta['@odata.mediaContentType']) return;
    const photo = await this.getPhoto(user.id);
    if (photo.error) {
      if (photo.status === 404) Object.assign(user, { photo: { status: 404 }, meta: false });
    } else if (this.userHash[keyOf(user)] === user) {
      Object.assign(user, { photo, meta });
      vent.pub(`outlook:contact:photo:new:${keyOf(user)}`, user);
    } else {
      URL.revokeObjectURL(photo.data);
    }
  }
}
