import { ModuleAction, ModuleNames } from '#app/routing/route';
import { registerModule } from '#view/modules';

const loadMailPage = async () => (await import('./reading/MailPage')).MailPage;
const loadLinkedDocument = async () => (await import('./reading/LinkedDocument')).LinkedDocument;
const loadDriveLists = () => import('./drives/DriveListController');

/** Registers the screens of the connected Microsoft and Google accounts. */
export function startMailbox(): () => void {
  for (const module of [ModuleNames.Outlook, ModuleNames.Google])
    registerModule(module, {
      list: async () => (await import('./mail/MailListController')).MailListController,
      items: {
        [ModuleAction.View]: loadMailPage,
        [ModuleAction.ViewDocument]: loadLinkedDocument,
      },
    });
  for (const module of [ModuleNames.OutlookCalendar, ModuleNames.GoogleCalendar])
    registerModule(module, {
      list: async () => (await import('./calendar/CalendarListController')).CalendarListController,
      items: { '*': async () => (await import('./calendar/MeetingPage')).MeetingPage },
    });
  for (const place of ['od', 'f/od'] as const)
    registerModule(place, { list: async () => (await loadDriveLists()).OneDriveListController });
  for (const place of ['sp', 'f/sp'] as const)
    registerModule(place, { list: async () => (await loadDriveLists()).SharePointListController });
  return () => {};
}
