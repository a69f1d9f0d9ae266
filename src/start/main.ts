import '../view/styles/index.css';
import { App } from '../app/App';
import { addSlices } from '../app/store';
import { localeSlice } from '../locale/Locale';
import '../locale/languages';
import { MessagingAPI } from '../service/MessagingAPI';
import { type PortalRecord, ServiceAPI } from '../service/ServiceAPI';
import { allowOwnScripts } from './trustedTypes';

allowOwnScripts();
addSlices({ locale: localeSlice });
ServiceAPI.bind();

/** The portal that the page's first path segment names. */
const portalCode = location.pathname.split('/')[1];

function openPortal(portal: PortalRecord): void {
  MessagingAPI.vpsUrl = portal.urls.MessagingApi?.replace('/services/api.aspx', '') ?? MessagingAPI.ssoUrl;
  App.vent.pub('api:ping');
}

async function start(portal?: PortalRecord): Promise<void> {
  await new Promise<void>((loaded) => App.languageChoice(loaded));
  const { LoginView } = await import('../sign-in/LoginView');
  new LoginView(document.getElementById('secmsg')!, { portal }).mount();
}

if (portalCode)
  ServiceAPI.publicGetServiceSingle(portalCode, (answer) => {
    if (answer.responseStatus) return void start();
    openPortal(answer);
    start(answer);
  });
else start();
