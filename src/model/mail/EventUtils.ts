/** Where a meeting takes place. `physical` is false for every address of a page. */
export interface MeetingLocation {
  exist: boolean;
  physical: boolean;
  type: 'physical' | 'zoom' | 'gotomeeting';
  location: string;
}

/** The message of the popup around a field. */
const messageAround = (event: Event) => (event.target as HTMLElement).closest('.window-body');

export const EventUtils = {
  /** Lets Tab go round the fields of a popup, in the order of their `tabindex`. */
  bindingTabEventToPopupFields(event: KeyboardEvent): void {
    if (event.key !== 'Tab') return;
    const fields = [...(messageAround(event)?.querySelectorAll('input') ?? [])];
    const next = (event.target as HTMLElement).tabIndex + (event.shiftKey ? -1 : 1);
    const wrapped = next > fields.length ? 1 : next || fields.length;
    fields.find((field) => field.tabIndex === wrapped)?.focus();
    event.preventDefault();
    event.stopPropagation();
  },

  /** Keeps the fields of a popup above the keyboard of a phone, which takes a moment to open. */
  bindingFocusEventToPopupInputFields(event: FocusEvent): void {
    const message = messageAround(event);
    setTimeout(() => message?.scrollTo(0, message.scrollHeight), 500);
  },

  locationParsing(location = ''): MeetingLocation {
    const isAddress = location.startsWith('http');
    const service = isAddress && ['zoom', 'gotomeet'].find((name) => location.includes(name));
    const type = service === 'zoom' ? 'zoom' : service ? 'gotomeeting' : 'physical';
    return { exist: location !== '', physical: !isAddress, type, location };
  },
};
