/*
 * Maps each request event to a function that creates its response. The searches fill a record
 * template through `generate`, which draws anew for every record and every call. Folders and the
 * user are cloned from the samples, so that a receiver may change its response without changing
 * the next one. `completionOf` then names the event under which a response is published.
 */
import { generate } from './generate';
import { MockDataTables } from './MockDataTables';
import { sampleFiles, sampleFolders, sampleUser } from './samples';

/**
 * The type of a value decides how its range is read: 'retrieved|0-1' holds a boolean and so
 * becomes true or false, while 'totalReceived|0-10' holds a number and becomes one from 0 to 10.
 * The fixed 10 recipients equal the upper end of those ranges, so no total exceeds them.
 */
const message = {
  sender: '@NAME_OBJECT',
  to: [],
  cc: [],
  bcc: [],
  subject: '@MESSAGE_SUBJECT',
  date: '@DATE',
  'retrieved|0-1': true,
  trackingSummary: { 'totalReceived|0-10': 0, 'totalReplied|0-10': 0, 'totalForwarded|0-10': 0, totalRecipients: 10 },
  type: '@MESSAGE_TYPE',
  status: '@MESSAGE_STATUS',
  action: '@MESSAGE_ACTION',
  direction: '@MESSAGE_DIRECTION',
  attachments: '@MESSAGE_ATTACHMENTS',
  messageOptions: { 'allowForward|0-1': true, 'allowReply|0-1': true, fyeoType: '@FYEO_TYPE' },
};

const mail = { sender: '@NAME_OBJECT', subject: '@MESSAGE_SUBJECT', date: '@DATE' };

/**
 * The type and the subject are two separate draws and may name different actions.
 */
const trackingEvent = {
  actorUserEmail: '@EMAIL',
  trackingType: '@TRACKING_ACTION',
  subject: '@TRACKING_ACTION',
  date: '@DATE',
  messageSubject: '@MESSAGE_SUBJECT',
};

const file = {
  fileName: '@FILE_NAME',
  'fileSize|100-100000000': 0,
  'uploaded|0-100': 0,
  uploadDate: '@DATE',
  uploadedBy: '@FULLNAME',
  fileType: '@FILE_TYPE',
  type: '@ATTACHMENT_TYPE',
  status: 'Completed',
  hasAccess: true,
};

/**
 * The fields after the spread replace the drawn date and type, so these two are the same in each
 * record.
 */
const esignature = { ...file, uploadDate: '12/22/2015 12:23 PM', type: 'ESignature' };

/**
 * Names and address are drawn separately and need not match. `email` repeats within a page, as it
 * has only three possible values.
 */
const contact = {
  firstName: '@FIRST_NAME',
  lastName: '@LAST_NAME',
  email: '@EMAIL',
  // The People list keys its rows by this field.
  emailAddress: '@GUID@sample.example',
  userGroupName: '@USER_GROUP_NAME',
};

const campaign = {
  name: '@FULLNAME',
  subject: '@MESSAGE_SUBJECT',
  date: '@DATE',
  created: '@DATE',
  status: 'running',
  retrieved: '100',
  templateMessageGuid: '@GUID',
};

/** A page has no paging fields, so lists take it for the only one. */
const page = (count: number, record: object) => () =>
  generate({ [`results|${count}-${count}`]: [{ guid: '@GUID', ...record }] }, MockDataTables, Math.random);

/** Creates the response to each request event that mock mode serves. */
export const responses: Record<string, () => unknown> = {
  'api:search:messages': page(25, message),
  'api:search:o365': page(25, mail),
  'api:search:tracking:user': page(25, trackingEvent),
  'api:search:attachments': page(25, file),
  'api:search:esignatures': page(10, esignature),
  'api:get:user:contacts': page(25, contact),
  'api:search:campaigns': page(25, campaign),
  'api:search:ecampaigns': page(25, campaign),
  'api:get:folder:list': () => structuredClone(sampleFolders),
  'api:get:user:settings': () => structuredClone(sampleUser),
  'get:message:list:item:attamchment:list': () =>
    sampleFiles.slice(0, 5).map(({ fileName, fileSize, ...rest }) => ({ name: fileName, size: fileSize, ...rest })),
  'app:initlogin': () => sampleUser.emailAddress,
};

/**
 * Signing in completes under a name of its own, for which `startMockMode` listens. Other names get
 * a suffix: 'api:search:o365' becomes 'api:search:o365:complete'.
 */
export const completionOf = (request: string): string =>
  request === 'app:initlogin' ? 'api:login:complete' : `${request}:complete`;
