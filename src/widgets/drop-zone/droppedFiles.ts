/** Leaves out folders. They come as files too, whose size depends on the system and whose content can't be read. */
export const droppedFiles = ({ dataTransfer }: DragEvent): File[] =>
  [...(dataTransfer?.items ?? [])]
    .filter((item) => !item.webkitGetAsEntry()?.isDirectory)
    .flatMap((item) => item.getAsFile() ?? []);
