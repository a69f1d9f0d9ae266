/** Drops the characters that reverse the text after them: "Offer \u202efdp.exe" would read as "Offer exe.pdf". */
export const withoutOverrides = (text: string): string => text.replace(/[\u202d\u202e]/g, '');

/**
 * Also drops embeddings and isolates, with which a name can put its letters in any order. A longer text may need them. A
 * Hebrew or Arabic name needs only the marks that stay.
 */
export const forwardName = (name: string): string => name.replace(/[\u202a-\u202e\u2066-\u2069]/g, '');
