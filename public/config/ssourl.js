// Deployment settings. Set the first group before you go live.

// The origin of the directory API. If it is empty, the API is at the page's own origin.
var SSO_URL = '';

// The real-time channel. PUSHER_URL is wss://host:port/path, with port and path optional. If it is empty, the channel
// is at /channel on the page's own host.
var PUSHER_URL = '';
var PUSHER_KEY = '7b2e5a18c04f6e93b7a1';

// The administrator console's script, which is not part of this application. Another origin than the page's own must be
// listed in SCRIPT_ORIGINS when building.
var ADMIN_CONSOLE_URL = '/acx-module.min.js';
var GATEWAY_GUID = '2a9c47e03d6b41f58e0c27b93a5d16c4';
var MESSAGE_RULE_GUID = '5c81a2e7-3f06-4d9b-a1e4-07b2c96d5f38';

// The help and terms-of-use links of the sign-in page. An empty one is not shown.
var HELP_URL = '';
var LEGAL_URL = '';

// All following settings are optional.

// The partners that manage their portals' users at their own dashboard: a code for each partner guid (lower case, without
// dashes). The partner's logo is /images/partner-logos/<code>.svg.
var PARTNERS = {};

// The phone app's id and, on Android, its sender number at the push service.
var APP_ID = '4c7a1e90b35d28f6a0c94e17d2b38a65';
var ANDROID_SENDER_ID = '204817365092';

// The phone apps that a banner offers when the application runs in a frame on a phone. Each row has code, title,
// author, icon (a file in /images/brands/), and androidId and iOSId as the portal's settings name them.
var STORE_APPS = [];
var STORE_URLS = {
  ios: 'https://apps.apple.com',
  android: 'https://play.google.com',
  windows: 'https://www.windowsphone.com',
};

// Keeps the sign-in form from looking up portals by e-mail address.
var DISCOVERY_LOCK = false;

// True where the installation serves one portal only; Pen may then hold that portal's record.
var SINGLE_PORTAL = false;
var Pen = false;

// Optional features to offer, such as 'google' or 'box': keys of `offered` in permissions.ts.
var OFFERED_FEATURES = [];

// The store pages of the Edge extension and the Windows app. An app without one is not listed.
var EDGE_STORE_URL = '';
var WINDOWS_STORE_URL = '';

// EXTENSION_HOST_ORIGIN is the origin of the page that hosts the browser extension's frame. Without it, that page is
// not told of signatures and declines.

// The codes of portals that never get a theme, and the font folder and loading image of the built-in themes.
var THEME_IGNORED_PORTALS = [];
var THEME_FONT_PATH = '';
var THEME_LOADING_IMAGE = '/images/banners/partner/loading.svg';

// SERVICE_DOMAINS lists the hosts whose links in outside mail count as the service's own. Without it, only the page's
// own host does.

// STATIC_MAP_URL is the service that draws the map of a meeting's place, by default https://maps.googleapis.com.
// STATIC_MAP_KEY is sent to it as "key".

// Connectors to outside accounts. Each address defaults to the provider's public one:
//   Microsoft 365   GRAPH_URL, MICROSOFT_LOGIN_URL, OUTLOOK_API_URL
//   Google          GOOGLE_API_URL, GOOGLE_PEOPLE_URL, GOOGLE_LOGIN_URL; GOOGLE_SCOPES lists the scopes to ask for
//   DocuSign        DOCUSIGN_URL (by default its developer environment)
//   Adobe Sign      ADOBESIGN_LOGIN_URL, ADOBESIGN_API_URL; ADOBESIGN_DOMAINS lists the domains of its access points
//   Dropbox, Box    DROPBOX_LOGIN_URL, DROPBOX_API_URL, BOX_LOGIN_URL, BOX_API_URL
//   QuickBooks      QUICKBOOKS_URL
// OAUTH_CLIENTS holds { clientId, clientSecret } for outlook, google, docusign, adobesign, dropbox, box and quickbooks,
// and for activesync also its redirectUrl. Every visitor can read this file, and so any secret in it.
var OAUTH_CLIENTS = {};
