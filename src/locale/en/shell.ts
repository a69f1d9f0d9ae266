/** The frame around all modules. */
export const shell = {
  Shell: {
    BACK: 'Back',
    /** In place of a screen that the program doesn't have yet. */
    ABSENT: {
      MODULE: "“{module}” isn't available yet",
      ITEM: "This can't be opened yet",
      TEXT: 'This part of the program is still to come.',
    },
  },
};
