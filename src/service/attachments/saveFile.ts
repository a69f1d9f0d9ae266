/** Saves a blob as a browser download. */
export function saveFile(file: Blob, name: string): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = name;
  link.hidden = true;
  document.body.append(link);
  link.click();
  link.remove();
  // the browser reads the object URL asynchronously after the click
  setTimeout(() => URL.revokeObjectURL(link.href), 100);
}
