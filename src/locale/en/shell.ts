/** The frame around all modules. */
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
    /** The tiles that lead to the modules. */
    MODULE_BAR: {
      NAME: 'Modules',
      ALL: 'All modules',
      MENU: 'Menu',
      MORE: 'More modules',
      NEW: 'new',
    },
    /** In the menu for ticked rows, for whoever ticks them by the keyboard. */
    POPUP_HINT: 'Enter leads here from a ticked row.',
    /** Under the picture of the camera, until it finds a code. */
    SCANNING: 'Waiting to scan QR code....',
    /** In place of a screen that the program doesn't have yet. */
    ABSENT: {
      MODULE: "“{module}” isn't available yet",
      ITEM: "This can't be opened yet",
      TEXT: 'This part of the program is still to come.',
    },
  },
};
