import { expect, it } from 'vitest';
import { trackingNotices } from './trackingNotices';

/** An event is written as "type guid relatedGuid". */
function noticesOf(events: string[]): string[] {
  const payloads = events.map((event) => {
    const [type, AssetGuid = '', RelatedMessageGuid] = event.split(' ');
    return { Type: `message${type}`, AssetGuid, RelatedMessageGuid, Timestamp: '' };
  });
  return trackingNotices(payloads, 3).map(({ type, guid }) => `${type.replace(/^message/, '')} ${guid}`);
}

it.each([
  [['Sent reply', 'Replied first reply'], ['Replied first']],
  [['Replied first reply', 'Sent reply'], ['Replied first']],
  [['Sent first', 'Replied first reply'], ['Replied first']],
  [['Sent copy', 'Forwarded first copy'], ['Forwarded first']],
  [
    ['Forwarded first copy', 'Sent copy'],
    ['Sent copy', 'Forwarded first'],
  ],
  [['Received a-b', 'Reviewed AB'], ['Reviewed AB']],
  [['Reviewed a', 'Received a'], ['Reviewed a']],
  [
    ['Reviewed a', 'Received b'],
    ['Received b', 'Reviewed a'],
  ],
  [
    ['Sent a', 'Sent b', 'Received c', 'Reviewed c', 'Sent d', 'Sent e'],
    ['notificationMessage 2', 'Sent e', 'Sent d', 'Reviewed c'],
  ],
])('turns %j into %j', (events, notices) => {
  expect(noticesOf(events)).toEqual(notices);
});
