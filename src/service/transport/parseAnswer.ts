import { parseJson } from '#base/parseJson';

/** Matches "new Date(<milliseconds>)" as the value of a date field. Quotes inside a JSON string are escaped. */
const olderDate = /(?<="\w*(?:date|deadline|created|startTime)\w*":\s*")new Date\((-?\d{1,14})\)(?=")/gi;
const olderProtection = /(?<="fyeoType":\s*")disabled(?=")/g;

/** Parses a JSON response. Dates and `fyeoType` from an older service get today's spelling, which all readers expect. */
export const parseAnswer = (text: string): unknown =>
  parseJson(
    text
      .replace(olderDate, (_, milliseconds) => new Date(Number(milliseconds)).toISOString())
      .replace(olderProtection, 'Disabled'),
  );
