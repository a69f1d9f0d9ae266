// Deployment settings, which every visitor loads and can read. docs/deployment.md describes them, and lists the others.

// Set these before you go live.
var SSO_URL = '';
var PUSHER_URL = '';
var PUSHER_KEY = '7b2e5a18c04f6e93b7a1';
var ADMIN_CONSOLE_URL = '/acx-module.min.js';
var GATEWAY_GUID = '2a9c47e03d6b41f58e0c27b93a5d16c4';
var MESSAGE_RULE_GUID = '5c81a2e7-3f06-4d9b-a1e4-07b2c96d5f38';
var HELP_URL = '';
var LEGAL_URL = '';

// These are optional.
var PARTNERS = {};
var APP_ID = '4c7a1e90b35d28f6a0c94e17d2b38a65';
var ANDROID_SENDER_ID = '204817365092';
var STORE_APPS = [];
var STORE_URLS = {
  ios: 'https://apps.apple.com',
  android: 'https://play.google.com',
  windows: 'https://www.windowsphone.com',
};
var DISCOVERY_LOCK = false;
var SINGLE_PORTAL = false;
var Pen = false;
var OFFERED_FEATURES = [];
var EDGE_STORE_URL = '';
var WINDOWS_STORE_URL = '';
var THEME_IGNORED_PORTALS = [];
var THEME_FONT_PATH = '';
var THEME_LOADING_IMAGE = '/images/banners/partner/loading.svg';
var OAUTH_CLIENTS = {};
