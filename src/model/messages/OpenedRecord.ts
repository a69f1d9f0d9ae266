import type { MessageAnswer } from '#service/messages/MessageRecord';

/** The service's response for a message, with the password that the user typed to open it. */
export type OpenedRecord = MessageAnswer & { fyeoPassword?: string };
