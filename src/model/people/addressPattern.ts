/**
 * Finds whole addresses in a text, also such as the service would refuse: of "o'brien@x.example", the part behind the
 * apostrophe would be somebody else's. The length of the first part is limited, or a long text without an "@" would take
 * minutes.
 */
export const addressPattern = (at = '@'): RegExp =>
  new RegExp(
    String.raw`(?<![\p{L}\p{M}\p{N}_])[\p{L}\p{N}_][\p{L}\p{M}\p{N}_.%+'\u2010\u2011\u2019-]{0,127}${at}[\p{L}\p{M}\p{N}.-]+\.\p{L}{2,}(?![\p{L}\p{M}\p{N}_])`,
    'giu',
  );
