import { App, provide } from '#app/App';
import { Service } from '#app/portal/Service';
import { keepPreferencesInMemory } from '#app/preferences/preferences';
import { vent } from '#base/bus';
import { convertGuid } from '#base/guid';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { Data } from '#service/user/userSettings';
import { MockApplication } from './MockApplication';
import { MockDataController } from './MockDataController';
import { MockDataTables } from './MockDataTables';
import { mockPortalSettings } from './MockServiceSettings';
import { sampleUser } from './samples';

/** Turns mock mode on. Must run before anything reads the preferences. Returns a function that stops the responses. */
export function startMockMode(): () => void {
  App.Globals.MockMode = true;
  keepPreferencesInMemory();
  provide(MockApplication);
  ServiceMessage.preCreateMessage = createDraft;
  const controller = new MockDataController();
  vent.on('api:login:complete', () => void signIn(controller), controller);
  return () => controller.destroy();
}

/** Compose shows no form until its draft has a guid, and asks for one without the bus. */
const createDraft: typeof ServiceMessage.preCreateMessage = (_, callback) => {
  callback?.({ messageGuid: convertGuid(MockDataTables.GUID(Math.random)) }, {});
  return undefined;
};

async function signIn(controller: MockDataController): Promise<void> {
  const { emailAddress, firstName, lastName } = sampleUser;
  App.userSession.takeUser(emailAddress);
  App.setPref({ emailAddress, firstName, lastName, penName: 'Sample Portal' });
  Data.settings = structuredClone(sampleUser);
  Service.setData('usersettings', Data.settings);
  Service.setData('settings', mockPortalSettings());
  await App.startFeatures();
  controller.fillContactsCache();
  vent.pub('launch:main:page:controller');
}
