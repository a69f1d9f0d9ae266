import { App } from '#app/App';
import { store } from '#app/store';
import { vent } from '#base/bus';
import type { ListPage } from '#list/ListOptions';
import { currentListActions } from '#list/rows/currentList';
import type { ListController } from '#view/modules';
import { tileMenu } from '#widgets/tile-menu/tileMenu';
import { ConnectionWatch, reportFailure } from '../accounts';
import { isUnchanged } from '../mail/storedRows';
import { CalendarListView } from './CalendarListView';
import type { AnswerOutcome } from './CalendarProvider';
import { type CalendarRow, connectRow } from './calendarRow';
import type { Reply } from './Meeting';
import { calendarOf } from './providers';

const storedRow = (eventId: string) => store.getState().currentList.find(eventId) as CalendarRow | undefined;

/** Creates the event list of the route's module, the Outlook or the Google calendar. */
export class CalendarListController implements ListController {
  private readonly provider = calendarOf(App.Globals.route ?? {});
  private readonly connection = new ConnectionWatch(this.provider.prefix);

  constructor() {
    const { provider } = this;
    const moduleDisabled = !provider.isEnabled() || App.portalPermissionsManager.isResourceDisabled;
    provider.onAnswered(onAnswered, this);
    App.listFactory.create({
      cmd: `search:${provider.prefix}:calendar`,
      className: provider.listName,
      ListPresenter: CalendarListView,
      provider,
      refactorList: (page) => (moduleDisabled ? [] : this.refactorList(page)),
      tileMenu,
      moduleDisabled,
      readOnly: true,
      supportFolderSelector: true,
      supportOrderByAsc: [provider.upcomingFolder],
      supportPullDown: true,
      supportAutoRefreshPolling: true,
      // Merging would keep events that are over or cancelled, and leave a rescheduled one in its old place.
      shouldNotAppend: true,
    });
    vent.pub(`${provider.prefix}:status:check`);
  }

  destroy(): void {
    vent.destroy(this);
    this.connection.destroy();
    App.listFactory.destroy();
  }

  private refactorList({ results = [] }: ListPage): CalendarRow[] {
    if (results.some((entry) => 'connect' in entry)) {
      this.connection.noteDisconnected();
      return [connectRow(this.provider.texts().CONNECT)];
    }
    return results.flatMap((event) => this.provider.toRow(event) ?? []).map(reuseStored);
  }
}

/** An unchanged row keeps its object, so that its tile is not rendered again. */
function reuseStored(row: CalendarRow): CalendarRow {
  const stored = storedRow(row.guid);
  return stored && isUnchanged(stored, row) ? stored : row;
}

/** Also reports the failures of the event page, which always stands beside this list. */
function onAnswered({ eventId, reply, hasFailed, updated }: AnswerOutcome): void {
  const row = storedRow(eventId);
  if (hasFailed) reportFailure('ANSWER');
  else if (row) currentListActions.updateListItem(eventId, updated?.row ?? withAnswer(row, reply));
}

const withAnswer = (row: CalendarRow, responseType: Reply): CalendarRow => ({ ...row, responseType });
