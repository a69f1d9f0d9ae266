/** The form without dashes, in small letters, by which guids can be compared and kept. */
export const bareGuid = (guid: string): string => guid.replaceAll('-', '').toLowerCase();

/** Lists give guids without dashes, single items with them. */
export const isSameGuid = (one: string | undefined, other: string | undefined): boolean =>
  one !== undefined && other !== undefined && bareGuid(one) === bareGuid(other);

/** The dashed form. A guid that has its dashes stays as it is. */
export const convertGuid = (guid: string): string =>
  guid.replace(/^(\w{8})(\w{4})(\w{4})(\w{4})(\w{12})$/, '$1-$2-$3-$4-$5');

/** Whether the text has the shape of a guid, in either form. */
export const isGuid = (text: string): boolean => /^[\da-f]{32}$/.test(bareGuid(text));
