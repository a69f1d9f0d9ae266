/** Normalizes a guid for comparison and storage: lower case, no dashes. */
export const bareGuid = (guid: string): string => guid.replaceAll('-', '').toLowerCase();

/** Ignores dashes and case: list responses omit the dashes, single-item responses include them. */
export const isSameGuid = (one: string | undefined, other: string | undefined): boolean =>
  one !== undefined && other !== undefined && bareGuid(one) === bareGuid(other);

/** Adds dashes to a guid that has none. */
export const convertGuid = (guid: string): string =>
  guid.replace(/^(\w{8})(\w{4})(\w{4})(\w{4})(\w{12})$/, '$1-$2-$3-$4-$5');

/** Whether the text is a guid, with or without dashes. */
export const isGuid = (text: string): boolean => /^[\da-f]{32}$/.test(bareGuid(text));
