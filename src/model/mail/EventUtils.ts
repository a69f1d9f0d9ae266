import { leadsTo, webAddress } from '#base/webAddress';

/** A meeting's location. `physical` is false for any web address. */
export interface MeetingLocation {
  exist: boolean;
  physical: boolean;
  type: 'physical' | 'zoom' | 'gotomeeting';
  location: string;
}

/** Anybody can send an invitation, so only the host tells which service the address leads to. */
function meetingService(address: string): MeetingLocation['type'] {
  if (leadsTo(address, ['zoom.us', 'zoom.com', 'zoomgov.com'])) return 'zoom';
  return leadsTo(address, ['gotomeeting.com', 'gotomeet.me']) ? 'gotomeeting' : 'physical';
}

/** The body of the popup that contains the event's target. */
const messageAround = (event: Event) => (event.target as HTMLElement).closest('.window-body');

export const EventUtils = {
  /** Makes Tab cycle through a popup's fields in document order. */
  bindingTabEventToPopupFields(event: KeyboardEvent): void {
    if (event.key !== 'Tab') return;
    const fields = [...(messageAround(event)?.querySelectorAll('input') ?? [])];
    const position = fields.indexOf(event.target as HTMLInputElement);
    if (position < 0) return;
    fields.at((position + (event.shiftKey ? -1 : 1)) % fields.length)?.focus();
    event.preventDefault();
    event.stopPropagation();
  },

  /** Scrolls a popup's fields above the on-screen keyboard, after waiting for it to open. */
  bindingFocusEventToPopupInputFields(event: FocusEvent): void {
    const message = messageAround(event);
    setTimeout(() => message?.scrollTo(0, message.scrollHeight), 500);
  },

  locationParsing(location = ''): MeetingLocation {
    const address = webAddress(location);
    const type = address ? meetingService(address) : 'physical';
    return { exist: location !== '', physical: !address, type, location };
  },
};
