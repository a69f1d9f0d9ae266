import { inParts } from '#base/inParts';

/** Splits the guids of a search, because they are in its address, whose length servers limit. */
export const inHundreds = (guids: readonly string[]): string[][] => inParts(guids, 100);
