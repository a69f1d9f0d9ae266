/*
 * Connects the fixed lists to the event bus: a search event comes in, the rows are built, and the
 * matching `:complete` event carries them out as a single page. Handlers are registered with the
 * controller as owner, which `destroy` uses to remove them together.
 */
import { vent } from '#base/bus';
import type { ResultPage } from '#service/transport/answer';
import { adminRows, appRows, settingsRows } from './appData';

/** Answers the requests for the three lists that the client provides itself, inside the publish. */
export class AppDataController {
  constructor() {
    vent.on('api:search:apps', () => vent.pub('api:search:apps:complete', onePage(appRows())), this);
    vent.on(
      'api:search:user:settings',
      () => vent.pub('api:search:user:settings:complete', onePage(settingsRows())),
      this,
    );
    vent.on(
      'api:search:portal:admin:settings',
      () => vent.pub('api:search:portal:admin:settings:complete', onePage(adminRows())),
      this,
    );
    // Rows already handed out keep the texts of the former language.
    vent.on('load:locale', () => vent.pub('refresh:module:list', false, 'app-data'), this);
  }

  destroy(): void {
    vent.destroy(this);
  }
}

/**
 * An empty list still counts as one page, with a size of 0.
 */
const onePage = <Row>(results: Row[]): ResultPage<Row> => ({
  currentPage: 1,
  pageSize: results.length,
  results,
  totalItems: results.length,
  totalPages: 1,
});
