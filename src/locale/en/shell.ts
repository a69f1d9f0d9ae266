/** The application shell around the modules. */
export const shell = {
  Shell: {
    BACK: 'Back',
    /** The bar above a list. */
    ACTION_BAR: {
      LABEL: 'Label',
      GROUP_LIST: 'Group List',
      SEARCH: 'Search...',
      CLEAR_SEARCH: 'Clear search',
    },
    /** The module navigation tiles. */
    MODULE_BAR: {
      NAME: 'Modules',
      ALL: 'All modules',
      MENU: 'Menu',
      MORE: 'More modules',
      NEW: 'new',
    },
    /** Hint for keyboard users in the menu for selected rows. */
    POPUP_HINT: 'Enter leads here from a ticked row.',
    /** Shown under the camera preview until a QR code is detected. */
    SCANNING: 'Waiting to scan QR code....',
  },
  /** What the end of the session leaves undone. */
  UnfinishedWork: {
    SIGN_OUT: {
      TITLE: 'Not everything is done yet',
      TEXT: 'Your latest changes and files that are still being uploaded may be lost if you log out now. Log out anyway?',
    },
    LOST: {
      TITLE: 'This was not done, because your session had ended or the page was closed',
      ORDERS: {
        message: 'Your message was not sent: %name%',
        documents: 'Your documents were not sent for approval: %name%',
        signature: 'The document was not signed: %name%',
        decline: 'The document was not declined: %name%',
        campaign: 'The campaign was not started: %name%',
        recipients: 'Not all recipients were added to the campaign: %name%',
        upload: 'The file was not uploaded: %name%',
        settings: 'Your settings were not saved.',
        recall: 'The message was not recalled: %name%',
        removal: 'Nothing was recalled or removed: %name%',
        reminder: 'The reminder was not sent: %name%',
        move: 'Not everything was moved or labelled: %name%',
        trash: 'This was not deleted: %name%',
        restore: 'This was not restored: %name%',
        forever: 'This was not deleted: %name%',
      },
    },
    /** For an order whose answer was lost. */
    UNCONFIRMED: {
      TITLE: 'No answer yet',
      ASKING: 'The connection is interrupted. We will find out as soon as it is back.',
      CHECK: 'Please check before you try again.',
      ORDERS: {
        message: 'Your message may have been sent: %name%',
        documents: 'Your documents may have been sent for approval: %name%',
        signature: 'The document may have been signed: %name%',
        decline: 'The document may have been declined: %name%',
        campaign: 'The campaign may have been started: %name%',
        recipients: 'The recipients may have been added to the campaign: %name%',
        upload: 'The file may have been uploaded: %name%',
        settings: 'Your settings may have been saved.',
        recall: 'The message may have been recalled: %name%',
        removal: 'This may have been recalled or removed: %name%',
        reminder: 'The reminder may have been sent: %name%',
        move: 'This may have been moved or labelled: %name%',
        trash: 'This may have been deleted: %name%',
        restore: 'This may have been restored: %name%',
        forever: 'This may have been deleted: %name%',
      },
    },
  },
};
