/*
 * German counterpart of the English messages table, currently holding no entries.
 */
import type { messages as english } from '../en/messages';
import type { Translated } from '../Locale';

/**
 * With no entries, this object gives undefined for any message key looked up on it.
 */
export const messages: Translated<typeof english> = {};
