/** Lists, dates, notices and shared dialogs. */
export const lists = {
  MessageList: {
    DECRYPTING: 'Decrypting secure message list...',
    LOADING: 'Loading more secure messages...',
    NO_MESSAGES: 'There are no secure messages available.',
    ERROR_LOADING: 'Error loading secure message list. Please try again.',
    NO_RECIPIENT: 'No recipients',
    NEW_SECURE_MESSAGE: 'New',
    SELECT_ALL: 'Select all',
    UNSELECT_ALL: 'Unselect all',
    REFRESH: 'Refresh',
    SEARCH: 'Search',
    SEARCH_RESULTS: 'Search Results',
    ARCHIVE_MESSAGE: 'Archive',
    DELETE_MESSAGE: 'Delete',
    RESTORE_MESSAGE: 'Restore',
    MOVE_MESSAGE: 'Move',
    DELETE_FOREVER: 'Delete forever',
    CLOSE: 'Close',
    SEARCH_PLACEHOLDER: 'Search name, email address or subject line...',
    DATE: {
      TODAY: 'TODAY',
      MORNING: 'THIS MORNING',
      AFTERNOON: 'THIS AFTERNOON',
      EVENING: 'THIS EVENING',
      YESTERDAY: 'YESTERDAY',
      THIS_WEEK: 'EARLIER THIS WEEK',
      LAST_WEEK: 'LAST WEEK',
      OLDER: 'OLDER THAN LAST WEEK',
    },
    FUTURE: {
      TODAY: 'TODAY',
      TOMORROW: 'TOMORROW',
      THIS_WEEK: 'THIS WEEK',
      NEXT_WEEK: 'NEXT WEEK',
      THIS_MONTH: 'THIS MONTH',
      NEXT_MONTH: 'NEXT MONTH',
      THIS_YEAR: 'THIS YEAR',
      NEXT_YEAR: 'NEXT YEAR',
      MORE: 'WAY OFF IN THE FUTURE',
    },
    RECALLED_MESSAGE: 'This secure message has been recalled.',
    SEND_A_MESSAGE: 'Send a message',
    CREATE_CAMPAIGN: 'Create a Campaign',
  },
  SECURE_FORM: {
    SETTINGS: {
      HEADER: 'Your Contact Me Link',
      RULES: {
        Line1: 'Cannot be blank',
        Line2: 'Can contain alphanumeric characters',
        Line3: 'Can contain - or _ characters',
      },
      BUTTON: 'Update Contact Me',
      BACK: 'Back to Default',
    },
    ALERTS: {
      CannotBeBlank: 'The tag cannot be blank.',
      InvalidTag: 'Invalid tag',
    },
  },
  View: {
    SECURE_EMAIL: 'secure messaging',
    REMOVE_AUTHENTICATION_CONFIRM:
      'This action will remove all login credentials stored on this device. The next time you launch this application, you will be prompted to log in. Are you sure you want to proceed with this action?',
    REMOVE_AUTHENTICATION: 'Forget me',
    ALL_MAIL: 'All Inbound',
    SYSTEM_INBOX: 'Verified Inbox',
    SENT: 'Sent',
    DRAFTS: 'Drafts',
    ARCHIVED: 'Archive',
    TRASH: 'Trash',
    ACTIVITY: 'Timeline',
    SETTINGS: 'Settings',
    SECURE_FILE: 'Secure files',
    SECURE_USER: 'People',
    A: 'A',
    ENABLE_GMAIL_INLINE: 'Enable inline view for Gmail',
    ENABLE_OFFICE365_INLINE: 'Enable inline viewing for Microsoft 365 & Outlook Web App',
    ONLINE_HELP: 'Online help',
    FORGET_ME: 'Forget me',
    ALL: 'All',
    RETRIEVED: 'Retrieved:',
    RECEIVED: 'Received',
    SENT_UPLOADED: 'Sent (uploaded):',
    LOGOUT: 'Logout',
    PLATFORM: 'Portal',
    VERSION: 'Version',
    VERSION_PREFIX: 'T7',
    DISCARD: 'Discard',
    SAVE_DRAFT: 'Save draft',
    SEND: 'Send',
    CONFIRM: 'Confirm',
    CANCEL: 'Cancel',
    OK: 'OK',
    RETRY: 'Try again',
    HELP: 'Help',
    UNIQUE_PASSWORD: 'FYEO PIN',
    CONFIRM_PASSWORD: 'Confirm password',
    OPTIONAL: 'If you like, you may add a message here about why you are recalling the message thread.',
    ESIGN_DECLINE_OPTIONAL: 'If you like, you may add a message here about why you are declining to sign this document',
    PUSH_SETTINGS: 'Notification settings',
    POWERED_BY: 'POWERED BY',
    UNIVERSAL_ACCESS: 'Install apps',
    ACCOUNT_SETTINGS: 'Account settings',
    NEW_SECURE_MESSAGE: 'New secure message',
    NAV_TITLE_MESSAGES: 'Secure messages',
    NAV_TITLE_COMPOSE_MESSAGE: 'Compose secure message',
    NAV_TITLE_VIEW_MESSAGE: 'View secure message',
    INITIALIZING_APPLICATION: 'Establishing secure connection...',
    LOADING_APPLICATION: 'Initializing application...',
    LOGGING_OUT_TEXT: 'Logging out...',
    ENTER_MEMBER_ID: 'Enter {craCaption}:',
    CONFIRM_MEMBER_ID: 'Confirm {craCaption}:',
    RELOAD: 'Reload',
    RETURN_TO_LOGIN: 'Return to login',
    FOLDERS: 'Folders',
    GUEST_USER: 'Guest',
    PRO_USER: 'Professional',
    OUTLOOK_USER: 'Microsoft 365 Directory',
    GOOGLE_USER: 'Google People',
    FORGET_DEVICE: 'Forget me on this device',
    SECURE_FILES: 'Secure Files',
    INBOX: 'Inbox',
  },
  ViewMessageList: {
    DELETE_FOREVER: {
      TITLE: 'Confirm delete forever.',
      TEXT: 'Are you sure you want to delete these secure message(s) forever?',
      CONFIRM: 'Yes',
      CANCEL: 'No',
    },
    WARNING: {
      TITLE: 'Message Warning',
      TEXT: 'Something is wrong with the secure message.',
      CONFIRM: 'Back to secure message list',
    },
  },
  Validation: {
    MUST_NOT_BE_EMPTY: 'must not be empty',
    INCORRECT_EMAIL: 'Incorrect email address',
  },
  Notification: {
    ARE_YOU_SURE: 'Are you sure?',
    CONFIRM_BUTTON: 'Yes',
    CANCEL_BUTTON: 'Cancel',
    OK_BUTTON: 'Ok',
    APPLICATION_ERROR: 'Something went wrong',
    SERVER_ERROR: 'Something went wrong',
    SOURCE: 'Source:',
    MESSAGE: 'Message:',
    DISMISS_BASIC_MESSAGE: 'Got it. Clear this notification',
    MessageForwarded: '> FORWARDED',
    MessageSent: '> NEW',
    MessageReviewed: '> REVIEWED',
    MessageReceived: '> RETRIEVED',
    MessageDeleted: '> DELETED',
    MessagePrinted: '> PRINTED',
    MessageRecalled: '> RECALLED',
    MessageReplied: '> REPLIED',
    MessageArchived: '> ARCHIVED',
    AttachmentDownloaded: '> DOWNLOADED',
    AttachmentPrinted: '> PREVIEWED & PRINTED',
    AttachmentPreviewed: '> PREVIEWED',
    AttachmentEsigned: '> SIGNED',
    AttachmentEsignSent: '> APPROVAL REQUIRED',
    AttachmentEsignDeclined: '> DECLINED',
    MyMessageSent: '> DELIVERED',
    Message: '> NEW SECURE NOTIFICATION',
    Notification: '> NOTIFICATION',
    NotificationMessage: 'You have {1} more notifications as well.',
    NEW_VERSION: {
      TITLE: 'There is a new version',
      TEXT: 'This page was loaded before the last update, so parts of it can no longer be opened. Please save your work and reload the page. You may have to sign in again.',
      RELOAD: 'Reload',
      LATER: 'Later',
    },
  },
  ProgressUI: {
    SHOW_MORE: 'Show more...',
    SHOW_LESS: 'Show less...',
    FILE_UPLOADING: 'File upload in progress...',
    UPLOADING: 'Uploading',
    OF: 'of',
    FILES: 'files',
    HIDE: 'Hide',
  },
  Date: {
    MONTH: ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'],
    WEEK: ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'],
    AM: 'AM',
    PM: 'PM',
    TODAY: 'Today',
    FRAME: {
      second: 'seconds',
      minute: 'minutes',
      hour: 'hours',
      day: 'day',
      week: 'week',
      month: 'month',
      days: 'days',
      weeks: 'weeks',
      months: 'months',
      year: 'years',
      century: 'centuries',
    },
    FUTURE: {
      IN: 'in',
      SECOND: 'a second',
      SECONDS: 'seconds',
      MINUTE: 'a minute',
      MINUTES: 'minutes',
      HOUR: 'an hour',
      HOURS: 'hours',
      DAY: 'a day',
      DAYS: 'days',
      MONTH: 'a month',
      MONTHS: 'months',
      YEAR: 'a year',
      YEARS: 'years',
    },
  },
  Popup: {
    GENERAL_FEATURE_DISABLED: {
      TITLE: 'Feature Unavailable',
      CONTENT:
        'This feature is currently not available with your subscription level. If you would like to use this or other features available with our suite of features, contact your administrator about subscription options.',
    },
    TITLE1: 'What do you want to do with this message?',
    TITLE2: 'What do you want to do with these message?',
    TITLE_SELECTED: ' Messages selected',
    NEW_FOLDER: 'New Folder/Label',
    MOVE_FOLDER: 'Move to Folder',
    MOVE_LABEL: 'Add Label',
    CREATE_LABEL_ERROR: {
      LABEL_EXIST_TITLE: 'Unable to create folder',
      LABEL_EXIST_MESSAGE: 'A folder called <b>{name}</b> already exists. Please use a different name and try again.',
      LABEL_EMPTY_TITLE: 'Missing Label Name',
      LABEL_EMPTY_MESSAGE: 'Please enter a label name and try again',
    },
    DELETE: 'Delete',
    CLOSE: 'Close',
    CANCEL: 'Cancel',
    MOVING: 'Moving message(s)...',
    MESSAGES_MOVED: 'Message(s) moved',
    MESSAGES_DELETED: 'Message(s) deleted',
    LABEL_ADDED: 'Label added',
    LABEL_REMOVED: 'Label removed',
    LABEL_PLACEHOLDER: 'Folder/Label name',
    CREATE: 'Create',
    ADD_NEW_LABEL: 'Add new label',
  },
  LabelList: {
    ITEMS: 'messages',
    VIEW: 'View',
    CREATE_LABEL: 'Create Label',
    DELETE: 'Delete',
    LABEL_PLACEHOLDER: 'Folder/Label name',
    DELETE_LABEL_POPUP: {
      TITLE: 'Delete Label',
      MESSAGE: 'This does not delete message(s) or file(s). But will remove this label from all message(s) and file(s)',
      CONFIRM_TEXT: 'Yes, delete label',
    },
    DELETE_FOLDER_POPUP: {
      TITLE: 'Delete Folder',
      MESSAGE: 'This deletes the folder with all its messages and subfolders',
      CONFIRM_TEXT: 'Yes, delete folder',
    },
    CANCEL_TEXT: 'Cancel',
  },
  ModuleActionBar: {
    TIMELINE: 'Timeline',
    SECURE_MESSAGES: 'Secure Messages',
    SECURE_FILES: 'Secure Files',
    CONTACTS: 'People',
    ESIGNATURES: 'Documents for Approval',
    ECAMPAIGN: 'Campaigns',
    SETTINGS: 'Settings',
    APPLICATIONS: 'Apps',
    OUTLOOK: 'Microsoft 365 Mail',
    OUTLOOKCALENDAR: 'Microsoft 365 Calendar',
    OUTLOOKDRIVE: 'Microsoft 365 OneDrive',
    CALENDAR: 'Calendar',
    GOOGLE: 'Google Gmail',
    GOOGLECALENDAR: 'Google Calendar',
    GOOGLEDRIVE: 'Google Drive',
    SHAREPOINT: 'SharePoint',
    ADMIN: 'Administration',
    SECUREFORMS: 'Secure Forms',
  },
  Common: {
    DISABLED: 'Disabled',
    NOT_AVAILABLE: 'N/A',
  },
  Lists: {
    UNIFIED_INBOX: 'Mixed-mode Inbox',
    TRACKING_DIVIDER: ' of ',
    LOADING_DATA: 'Initiating decryption...',
    LOADING: 'Decrypting data...',
    UPDATING: 'Updating...',
    SERVER_ERROR: 'An error occurred. Please try again.',
    DOCUMENT_SIGNATURE_NOTIFICATION: 'Document Signature Notification',
    NO_RECORDS_FOUND: {
      Messages: 'No messages to display',
      Outlook: 'No messages to display',
      OutlookCalendar: 'No Calendars to display',
      OutlookDrive: 'No files to display',
      Google: 'No messages to display',
      GoogleCalendar: 'No Calendars to display',
      GoogleDrive: 'No files to display',
      Files: 'No files yet.',
      Documents: 'Nothing signed or to be signed yet.',
      Apps: 'No application to display',
      Campaigns: 'No Campaigns yet.',
      FileDisabled: 'Your files could be here.',
      CampaignsDisabled: 'Need to connect securely with your clients on a large scale?',
      CampaignsUnavailable: 'Want to start a secure campaign?',
      DocumentDisabled: 'Approvals and signatures just got easier.',
      GoogleContact: 'No contacts to display',
      SecureForms: 'You have not yet received any form submissions.',
      Default: 'No data available',
    },
    SEARCH_RESULT: '{count} result',
    SEARCH_RESULTS: '{count} results',
    NO_SEARCH_RECORDS_FOUND: {
      Default: 'No search results for "{1}"',
      Hint: 'Try another word, a name or an email address.',
      HiddenAddress: 'You cannot search for email addresses in this portal',
      HintWithoutAddress: 'Try another word or a name.',
      OneFolder: 'Only this folder was searched.',
    },
    PROMO_TEXT: {
      Messages: {
        enabled: [
          {
            text: 'This is where you will find your secure messages. Use the folders drop-down to change the folder, the slide-in menu to reply to a message or to delete it, and Message Details to see what happens to it.',
          },
          {
            text: 'Would you like to send your first secure message? Click <b>New</b> to begin.',
          },
        ],
        guest: [
          {
            text: 'This is where you will find your secure messages. Use the folders drop-down to change the folder, the slide-in menu to reply to a message or to delete it, and Message Details to see what happens to it.',
          },
          {
            text: 'As a guest user, you can write to the people who have connected with you. If you would like to write to others too, ask about portal subscriptions by clicking the logo below.',
          },
        ],
      },
      Outlook: {
        enabled: [
          {
            text: 'With Microsoft 365 Sync, you see your emails from Microsoft 365 here, next to your secure messages.',
          },
          {
            text: 'Connect your Microsoft 365 account below this list to begin.',
          },
        ],
        disabled: [
          {
            text: 'With Microsoft 365 Sync, you see your emails from Microsoft 365 here, next to your secure messages.',
          },
          {
            text: 'Connect your Microsoft 365 account below this list to begin.',
          },
        ],
      },
      OutlookCalendar: {
        enabled: [
          {
            text: 'With Microsoft 365 Sync, you see your calendar from Microsoft 365 here, next to your secure messages.',
          },
          {
            text: 'Connect your Microsoft 365 account below this list to begin.',
          },
        ],
        disabled: [
          {
            text: 'With Microsoft 365 Sync, you see your calendar from Microsoft 365 here, next to your secure messages.',
          },
          {
            text: 'Connect your Microsoft 365 account below this list to begin.',
          },
        ],
      },
      OutlookDrive: {
        enabled: [
          {
            text: 'With Microsoft 365 Sync, you see your OneDrive files from Microsoft 365 here, next to your secure messages.',
          },
          {
            text: 'Connect your Microsoft 365 account below this list to begin.',
          },
        ],
        disabled: [
          {
            text: 'With Microsoft 365 Sync, you see your OneDrive files from Microsoft 365 here, next to your secure messages.',
          },
          {
            text: 'Connect your Microsoft 365 account below this list to begin.',
          },
        ],
      },
      SharePoint: {
        enabled: [
          {
            text: 'With Microsoft 365 Sync, you see your SharePoint files from Microsoft 365 here, next to your secure messages.',
          },
          {
            text: 'Connect your Microsoft 365 account below this list to begin.',
          },
        ],
        disabled: [
          {
            text: 'With Microsoft 365 Sync, you see your SharePoint files from Microsoft 365 here, next to your secure messages.',
          },
          {
            text: 'Connect your Microsoft 365 account below this list to begin.',
          },
        ],
      },
      Google: {
        enabled: [
          {
            text: 'With G Suite Sync, you see your emails from G Suite here, next to your secure messages.',
          },
          {
            text: 'Connect your G Suite account below this list to begin.',
          },
        ],
        disabled: [
          {
            text: 'With G Suite Sync, you see your emails from G Suite here, next to your secure messages.',
          },
          {
            text: 'Connect your G Suite account below this list to begin.',
          },
        ],
      },
      GoogleCalendar: {
        enabled: [
          {
            text: 'With G Suite Sync, you see your calendar from G Suite here, next to your secure messages.',
          },
          {
            text: 'Connect your G Suite account below this list to begin.',
          },
        ],
        disabled: [
          {
            text: 'With G Suite Sync, you see your calendar from G Suite here, next to your secure messages.',
          },
          {
            text: 'Connect your G Suite account below this list to begin.',
          },
        ],
      },
      GoogleDrive: {
        enabled: [
          {
            text: 'Send the files of your Google Drive securely with Trackleaf.',
          },
          {
            text: 'Connect your G Suite account below this list to begin. Your emails and your calendar can be shown here too.',
          },
        ],
        disabled: [
          {
            text: 'Send the files of your Google Drive securely with Trackleaf.',
          },
          {
            text: 'Connect your G Suite account below this list to begin. Your emails and your calendar can be shown here too.',
          },
        ],
      },
      ESignatures: {
        enabled: [
          {
            text: 'This is where you will find the documents you have sent for approval, and those awaiting your signature.',
          },
          {
            text: 'Would you like to have a document signed? Click <b>New</b> to begin.',
          },
        ],
        disabled: [
          {
            text: 'With Documents for Approval, you send a document and have it signed online.',
          },
          {
            text: 'You see who has signed, and each signature comes with a certificate.',
          },
          {
            text: 'To find out more, click the logo below.',
          },
        ],
        guest: [
          {
            text: 'Sign the documents you receive, and follow each one in Message Details.',
          },
          {
            text: 'If you would like to send documents for approval yourself, ask about portal subscriptions by clicking the logo below.',
          },
        ],
      },
      Contacts: {
        enabled: [
          {
            text: 'This is where you will find all your Contacts.',
          },
          {
            text: 'Everyone you have exchanged secure messages with is listed here.',
          },
        ],
        disabled: [
          {
            text: 'This is where you will find all your Contacts.',
          },
          {
            text: 'Contacts are disabled for your user group. To enable them, please contact your administrator.',
          },
        ],
        guest: [
          {
            text: 'Sign the documents you receive, and follow each one in Quorvel.',
          },
          {
            text: 'If you would like to send documents for approval yourself, ask about portal subscriptions by clicking the logo below.',
          },
        ],
      },
      Files: {
        enabled: [
          {
            text: 'This is where you will find the files you have sent and received.',
          },
          {
            text: 'Would you like to share a file? Click <b>New</b> to begin.',
          },
        ],
        disabled: [
          {
            text: 'With Secure Files, you send files that are too large for ordinary email.',
          },
          {
            text: 'You see who has previewed or downloaded them, and you can recall them.',
          },
          {
            text: 'To find out more, click the logo below.',
          },
        ],
        guest: [
          {
            text: 'This is where you will find the files you have sent and received.',
          },
          {
            text: 'If you would like to share large files yourself, ask about portal subscriptions by clicking the logo below.',
          },
        ],
      },
      Apps: {
        enabled: [
          {
            text: 'There are currently no apps available.',
          },
        ],
        disabled: [
          {
            text: 'There are currently no apps available.',
          },
        ],
        guest: [
          {
            text: 'There are currently no apps available.',
          },
        ],
      },
      Campaigns: {
        DISABLED_TITLE: 'Campaigns are deactivated',
        enabled: [
          {
            text: 'With <b><i>Secure Campaigns</i></b>, you send a secure message to many recipients at once.',
          },
          {
            text: 'Would you like to start your first campaign? Click <b>New</b> to begin.',
          },
        ],
        disabled: [
          {
            text: 'With <b><i>Secure Campaigns</i></b>, you send a secure message to many recipients at once, and each of them receives a message of their own.',
          },
          {
            text: 'To find out more, click the logo below.',
          },
        ],
        unavailable: [
          {
            text: 'To create a campaign, please use a desktop computer.',
          },
        ],
      },
      Timeline: {
        DISABLED_TITLE: 'Timeline is disabled',
        disabled: [
          {
            text: 'The Timeline shows everything that happens to your messages, files and documents, in the order in which it happens.',
          },
          {
            text: 'Timeline is disabled for your user group. To enable Timeline, please contact your administrator.',
          },
        ],
      },
      SecureForms: {
        DISABLED_TITLE: 'SecureForms is disabled',
        enabled: [
          {
            text: 'This is where you will find the forms that have been sent to you.',
          },
        ],
        disabled: [
          {
            text: 'SecureForms is disabled for your user group. To enable it, please contact your administrator.',
          },
        ],
        guest: [
          {
            text: 'Your user group is restricted from using SecureForms.',
          },
        ],
      },
    },
    SELECT_ITEM: 'Select an item to view details.',
  },
};
