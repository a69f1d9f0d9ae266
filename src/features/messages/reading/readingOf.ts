import { versionCompare, versionLabel } from '#app/portal/buildGates';
import type { Html } from '#base/html/markup';
import { isOwnAddress } from '#model/people/isOwnAddress';
import { lockCodes } from '#service/messages/lockCodes';
import type { MessageAnswer } from '#service/messages/MessageRecord';

/** What unlocks a message: its own PIN ("fyeo") or the reader's account password ("confidential"). */
export type Lock = 'fyeo' | 'confidential';

/** Why an action can't be taken. */
export type Refusal = 'recalled' | 'locked' | 'expired' | 'shredded' | 'frozen' | 'forYourEyesOnly';

export interface Reading {
  /** "refused" if the service returned no message data, "empty" if it withheld the body without a reason. */
  state: 'readable' | 'locked' | 'recalled' | 'expired' | 'shredded' | 'empty' | 'refused';
  lock?: Lock;
  /** Set only if this reader may see it. */
  body?: Html;
  /** The actions that are not allowed, with the reason. `reply` also covers reply all. */
  refusals: { [action in 'reply' | 'forward' | 'print' | 'recall']?: Refusal | undefined };
}

interface Reader {
  /** Build of the portal's server. */
  build: string | undefined;
  mayPrintFyeo: boolean;
  /** The message was requested with a password. */
  hasPassword?: boolean;
}

/** Other error codes whose response still contains message data. */
const otherCodes = [53, 69, 79, 915];

/** Derives from the service's response what the reader may see of a message and which actions are allowed. */
export function readingOf(response: MessageAnswer, reader: Reader): Reading {
  const answer = reader.hasPassword ? withoutOptionCode(response) : response;
  const state = stateOf(answer, reader);
  if (state === 'refused') return { state, refusals: {} };
  const { body, messageOptions = {} } = answer;
  const isShown = state === 'readable' || (state === 'recalled' && isOwnAddress(answer.sender?.email));
  return {
    state,
    ...(state === 'locked' && { lock: lockOf(answer) }),
    ...(isShown && body && { body }),
    refusals: isRecalled(answer) ? recalledRefusals(state) : refusalsOf(state, messageOptions, reader),
  };
}

function stateOf(answer: MessageAnswer, reader: Reader): Reading['state'] {
  const { status, responseStatus, body, messageOptions } = answer;
  const code = codeOf(answer);
  // older servers use this code for something else
  const isOutdated = code === 69 && versionCompare(reader.build, versionLabel.RC5plus) < 0;
  if (responseStatus && (isOutdated || ![...lockCodes, ...otherCodes].includes(code))) return 'refused';

  if (isRecalled(answer)) {
    // senders can read what they recalled, once they have unlocked it
    const isProtected = messageOptions?.fyeoType !== 'Disabled';
    return responseStatus && isOwnAddress(answer.sender?.email) && isProtected && !body ? 'locked' : 'recalled';
  }
  if (status === 'Shredded') return 'shredded';
  if (status === 'Expired' && !isOwnAddress(answer.sender?.email)) return 'expired';
  if (lockCodes.includes(code)) return 'locked';
  return code ? 'empty' : 'readable';
}

/** Recall stays available to the sender until the message is unlocked. */
const recalledRefusals = (state: Reading['state']): Reading['refusals'] => ({
  reply: 'recalled',
  forward: 'recalled',
  print: 'recalled',
  ...(state !== 'locked' && { recall: 'recalled' }),
});

function refusalsOf(
  state: Exclude<Reading['state'], 'refused'>,
  { fyeoType, allowReply, allowForward }: NonNullable<MessageAnswer['messageOptions']>,
  { mayPrintFyeo }: Reader,
): Reading['refusals'] {
  const isFyeo = fyeoType === 'UniquePassword';
  const closed = state === 'readable' || state === 'empty' ? undefined : state;
  return {
    reply: closed ?? (allowReply ? undefined : 'frozen'),
    forward: isFyeo ? 'forYourEyesOnly' : (closed ?? (allowForward ? undefined : 'frozen')),
    print: isFyeo && !mayPrintFyeo ? 'forYourEyesOnly' : closed,
  };
}

/** The options of a message can still name its lock after the service has accepted the password. */
function withoutOptionCode(answer: MessageAnswer): MessageAnswer {
  const { errorCode, ...messageOptions } = answer.messageOptions ?? {};
  return { ...answer, messageOptions };
}

/** A successful response can also carry a state code, in `messageOptions`. */
const codeOf = ({ responseStatus, messageOptions }: MessageAnswer) =>
  Number(responseStatus?.errorCode ?? messageOptions?.errorCode ?? 0);

const isRecalled = (answer: MessageAnswer) => codeOf(answer) === 915 || answer.status === 'Recalled';

function lockOf(answer: MessageAnswer): Lock {
  const code = codeOf(answer);
  const isConfidential = code === 36 || (code !== 37 && answer.messageOptions?.fyeoType === 'AccountPassword');
  return isConfidential ? 'confidential' : 'fyeo';
}
