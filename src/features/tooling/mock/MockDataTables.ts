/*
 * Holds the values that replace the keywords of the response templates. A list has one of its
 * entries drawn, while a function is called with the random source and may return a whole record
 * or list. Names and files come from the shared samples, so that different responses speak of the
 * same people and documents.
 */
import { getRandomDateFromDaysAgo } from '#base/dates/dateTexts';
import { between, type KeywordTables, oneOf, type Random } from './generate';
import { fullNames, personOf, sampleFiles } from './samples';

/**
 * Gives 32 hexadecimal digits without dashes, each drawn separately.
 */
const guid = (random: Random) => Array.from({ length: 32 }, () => between(0, 15, random).toString(16)).join('');

/** Tiles need a number where the sample files have a text such as "2.5MB". */
function bytesOf(size: string): number {
  // What is left without digits and dots is the unit, and its position is the power of 1024:
  // "2.5MB" leaves "MB", position 2, so 2.5 * 1024 ** 2 = 2621440. The unit has to be one of these
  // three.
  const exponent = ['B', 'KB', 'MB'].indexOf(size.replace(/[\d.]/g, ''));
  return Number.parseFloat(size) * 1024 ** exponent;
}

/**
 * The spread comes first, so that the size in bytes replaces the text from the sample file.
 */
const attachments = (random: Random) =>
  sampleFiles.slice(0, between(0, 7, random)).map((file) => ({
    ...file,
    guid: guid(random),
    fileSize: bytesOf(file.fileSize),
    status: 'Completed',
    uploadDate: file.date,
    uploadedBy: '',
  }));

export const MockDataTables = {
  GUID: guid,
  // Ignores the random source it is passed, so a fixed source does not fix the dates.
  DATE: () => getRandomDateFromDaysAgo(30),

  FULLNAME: fullNames,
  FIRST_NAME: ['Anton', 'Beata', 'Cyril', 'Dora', 'Emil', 'Frida', 'Gideon', 'Hanna', 'Ivo'],
  LAST_NAME: ['Abbot', 'Berger', 'Conti', 'Dahl', 'Ebner', 'Falk', 'Grant', 'Huber', 'Ilves', 'Joyce', 'Kovac'],
  // Draws one full name, so that first name, last name and address belong to the same person.
  NAME_OBJECT: (random) => personOf(oneOf(fullNames, random)),
  EMAIL: fullNames.slice(0, 3).map((name) => personOf(name).email),
  USER_GROUP_NAME: ['Professional', 'Guest'],

  MESSAGE_TYPE: ['fyeo', 'frozen', 'recalled', 'secure'],
  MESSAGE_STATUS: ['fyeo', 'frozen', 'recalled', 'normal'],
  MESSAGE_ACTION: ['Message Received', 'Message Sent'],
  MESSAGE_DIRECTION: ['Sent', 'Received'],
  MESSAGE_SUBJECT: [
    'Employee information',
    'Scheduling monthly marketing meetings',
    'RE: Employee information',
    'Medical report requested',
  ],
  MESSAGE_ATTACHMENTS: attachments,
  FYEO_TYPE: ['Disabled', 'AccountPassword', 'UniquePassword'],
  TRACKING_ACTION: [
    'MessageReceived',
    'MessageReviewed',
    'MessageSent',
    'MyMessageSent',
    'MessagePrinted',
    'MessageDownloaded',
    'MessageReplied',
    'MessageForwarded',
  ],

  FILE_NAME: [
    'Employee List.pdf',
    'Sales Report.xsl',
    'Medical Report.doc',
    'XRay Scans.zip',
    'Sample Patient Letter.doc',
  ],
  FILE_TYPE: ['pdf', 'xsl', 'doc', 'zip', 'doc', 'jpg'],
  ATTACHMENT_TYPE: ['Normal', 'ESignature'],
} satisfies KeywordTables;
