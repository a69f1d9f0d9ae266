/** A click handler that ignores the second click of a double click, which would download a file twice. */
export const onSingleClick =
  (action: () => void) =>
  ({ detail }: MouseEvent): void => {
    if (detail < 2) action();
  };
