/** The frame around all modules. */
export const shell = {
  Shell: {
    BACK: 'Back',
    /** In place of a screen that the program doesn't have yet. */
    ABSENT: {
      TITLE: "“{module}” isn't available yet",
      TEXT: 'This part of the program is still to come.',
    },
  },
};
