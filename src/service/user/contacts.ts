import { vent } from '#base/bus';
import type { ResultPage } from '../transport/answer';
import { type OperationEvents, operation, service } from '../transport/operation';
import { storedPage, withStoredPage } from '../transport/pageCache';
import type { ListRequestParams } from '../transport/search';
import type { ContactRecord } from './ContactRecord';

declare module '../transport/storedAnswer' {
  interface StoredAnswers {
    /** The first page of contacts. */
    contactlist: ResultPage<ContactRecord>;
  }
}

const contactOperations = {
  getUserContacts: operation<ResultPage<ContactRecord>>()('api:get:user:contacts', (params: ListRequestParams) => ({
    path: '/user/contacts',
    query: { page: params.page || undefined, pageSize: params.pageSize || undefined },
    echo: { ...params },
  })),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof contactOperations> {}
}

export const contacts = service(contactOperations, (plain) => ({
  getUserContacts: withStoredPage(plain.getUserContacts, {
    place: ({ page, pageSize }) => (page === 1 && pageSize === 25 ? storedPage('contactlist') : undefined),
    publish: (page, request) => vent.pub('api:get:user:contacts:complete', page, request),
  }),
}));
