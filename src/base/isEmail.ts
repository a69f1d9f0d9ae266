const sign = "[a-z\\d!#$%&'*+/=?^_`{|}~-]";
const label = '(?!-)[a-z\\d-]+(?<!-)';
const address = new RegExp(`^${sign}+(?:\\.(?:${sign}|\\.)+)?@(?:${label}\\.)+${label}$`, 'i');

/** Whether the text is a valid recipient address. */
export const isEmail = (text: string): boolean => address.test(text);
