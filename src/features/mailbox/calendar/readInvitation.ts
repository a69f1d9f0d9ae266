import ICAL from 'ical.js';

export type InvitationType = 'request' | 'accept' | 'maybe' | 'decline' | 'cancel' | 'event';

export interface Invitation {
  messageType: InvitationType;
  iCalUID: string;
}

const replies = new Map<unknown, InvitationType>([
  ['ACCEPTED', 'accept'],
  ['TENTATIVE', 'maybe'],
  ['DECLINED', 'decline'],
]);

/** Reads the first event of an untrusted iCalendar text. Undefined if it is damaged, or has no event or method. */
export function readInvitation(text: string): Invitation | undefined {
  try {
    const calendar = new ICAL.Component(ICAL.parse(text));
    const event = calendar.getFirstSubcomponent('vevent');
    const method = calendar.getFirstPropertyValue('method');
    if (!event || !method) return undefined;
    return {
      messageType: typeOf(`${method}`.toLowerCase(), event),
      iCalUID: `${event.getFirstPropertyValue('uid') ?? ''}`,
    };
  } catch {
    return undefined;
  }
}

/** In a reply, the last attendee who has answered decides. */
function typeOf(method: string, event: InstanceType<typeof ICAL.Component>): InvitationType {
  if (method === 'request' || method === 'cancel') return method;
  if (method !== 'reply') return 'event';
  const answers = event.getAllProperties('attendee').map((one) => replies.get(one.getFirstParameter('partstat')));
  return answers.findLast(Boolean) ?? 'event';
}
