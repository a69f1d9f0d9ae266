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
};
