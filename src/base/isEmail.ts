const sign = "[a-z\\d!#$%&'*+/=?^_`{|}~-]";
const label = '(?!-)[a-z\\d-]+(?<!-)';
const address = new RegExp(`^${sign}+(?:\\.(?:${sign}|\\.)+)?@(?:${label}\\.)+${label}$`, 'i');

/** Whether the text is an address that a message can go to. */
export const isEmail = (text: string): boolean => address.test(text);
