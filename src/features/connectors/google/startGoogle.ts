import { provide } from '#app/App';
import type { GoogleAccount } from '#app/preferences/mailAccounts';
import { setting } from '#app/settings';
import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { Account } from '../account/Account';
import type { Provider } from '../account/Provider';
import { providerUrl } from '../settings';
import { serveAttachments } from './attachments';
import { Calendars } from './Calendars';
import { Contacts } from './Contacts';
import { Drafts } from './Drafts';
import { Drive } from './Drive';
import { formatMessage } from './formatMessage';
import { GoogleApi } from './GoogleApi';
import { Labels } from './Labels';
import { DRAFT_FOLDER, Mails } from './Mails';
import { decode } from './messageRecord';

const defaultScopes = [
  'https://mail.google.com/',
  ...['gmail.labels', 'calendar', 'drive', 'contacts.readonly', 'userinfo.email', 'user.emails.read'].map(
    (name) => `https://www.googleapis.com/auth/${name}`,
  ),
];

const authorizeUrl: Provider['authorizeUrl'] = ({ clientId, redirectUri, state }) => {
  const scope = ['email', 'profile', ...(setting('GOOGLE_SCOPES') ?? defaultScopes), ''].join('%20');
  const query = `scope=${scope}&redirect_uri=${redirectUri}&response_type=token&client_id=${clientId}&state=${state}`;
  return `${providerUrl('GOOGLE_LOGIN_URL')}/o/oauth2/v2/auth?${query}`;
};

/** Serves Gmail, Google Calendar, Drive and contacts on the bus. */
export function startGoogle(): Account {
  const account = new Account({
    prefix: 'google',
    expireCounter: true,
    authKey: new URL(providerUrl('GOOGLE_LOGIN_URL')).hostname,
    authorizeUrl,
    onRejection: 'replay',
    // With 403, Google refuses what the user has not permitted or may not read. A new token would not change that.
    isRejection: ({ error }) => error.code === 401,
    displayName: () => Locale.IdProvider.LIST.google,
    check: () => api.checkToken(),
    onUnreachable: () => vent.pub('show:timeout:alert'),
    onConnected() {
      void labels.load();
      void calendars.getCalendarList();
    },
    onClean() {
      api.tokenInfo = undefined;
      for (const part of [labels, drafts, mails, calendars, drive, contacts]) part.clear();
    },
  });
  const api: GoogleApi = new GoogleApi(account);
  const labels = new Labels(api);
  const drafts = new Drafts(api);
  const mails = new Mails(api, labels, drafts);
  const calendars = new Calendars(api);
  const drive = new Drive(api);
  const contacts = new Contacts(api);
  serveAttachments(api);

  const googleController: GoogleAccount = {
    DRAFT_FOLDER,
    decode,
    formatMessage,
    getDraftId: (mailId) => drafts.draftlist[mailId],
    get loggedIn() {
      return account.loggedIn;
    },
    get data() {
      return { response: api.tokenInfo };
    },
    get labels() {
      return labels.tables.labels;
    },
    get labelHash() {
      return labels.tables.labelHash;
    },
    get labelVisibility() {
      return labels.tables.labelVisibility;
    },
    get draftlist() {
      return drafts.draftlist;
    },
    get calendarRoute() {
      return calendars.calendarRoute;
    },
    get fileHash() {
      return drive.fileHash;
    },
  };
  provide({ googleController });
  return account;
}
