import { vent } from '#base/bus';
import type { ConnectorCallback } from '#model/mail/ConnectorAnswer';
import type { OutlookMessage } from '#model/mail/outlook';
import { path } from '#service/transport/path';
import { readBytes } from '../account/send';
import { upcomingQuery } from './Calendars';
import type { Directory } from './Directory';
import type { Graph } from './Graph';
import { messagePath } from './mailRequests';

type Done = ConnectorCallback;

/** The operations that have no bus request. Each passes its answer to the callback. */
export function directCalls(graph: Graph, directory: Directory) {
  const get = (resource: string, done: Done) => graph.get(resource).then(done);
  return {
    getPhoto: (userId: string, done: Done) => directory.getPhoto(userId).then(done),
    getPhotoMeta: (userId: string, done: Done) => directory.getPhotoMeta(userId).then(done),
    getBufferAPI: (url: string, done: Done) => graph.account.request({ url, read: readBytes }).then(done),
    deleteEvent: (id: string, done: Done) => graph.delete(path`me/events/${id}`).then(done),
    async queryMessage(id: string, suffix: string, done: Done) {
      const answer = await graph.get<OutlookMessage>(messagePath(id) + suffix);
      done(answer);
      vent.pub('outlook:get:message:complete', answer);
    },
    getCalendarViewBeta: (done: Done) => get(`me/calendarView?${upcomingQuery()}`, done),
    getPublicDrive: (id: string, done: Done) => get(path`drives/${id}/root`, done),
    getPublicDriveContent: (id: string, done: Done) => get(path`drives/${id}/content`, done),
    getPublicDriveFolder: (id: string, done: Done) => get(path`drives/${id}/root/children`, done),
    getSite: (id: string, done: Done) => get(path`sites/${id}`, done),
    getSiteItems: (id: string, done: Done) => get(path`sites/${id}/items`, done),
    getSiteDrive: (id: string, done: Done) => get(path`sites/${id}/drive`, done),
    getSiteDrives: (id: string, done: Done) => get(path`sites/${id}/drives`, done),
    getSiteDriveChildren: (id: string, done: Done) => get(path`drives/${id}/root/children`, done),
    getSiteDriveItemChildren: (driveId: string, id: string, done: Done) =>
      get(path`drives/${driveId}/items/${id}/children`, done),
    sharepointCall: (siteUrl: string, apiPath: string, done: Done) =>
      graph.account.request({ url: `${siteUrl}/site/_api${apiPath}` }).then(done),
  };
}
