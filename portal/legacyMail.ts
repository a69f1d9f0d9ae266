import type { Commands } from './legacy';

/** Messages over the older interface. */
export const mailCommands: Commands = {};
