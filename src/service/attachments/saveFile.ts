/** Hands a file to the browser, which puts it among the user's downloads. */
export function saveFile(file: Blob, name: string): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = name;
  link.hidden = true;
  document.body.append(link);
  link.click();
  link.remove();
  // the browser reads the address a little after the click
  setTimeout(() => URL.revokeObjectURL(link.href), 100);
}
