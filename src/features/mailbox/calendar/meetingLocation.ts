import { baseUrl, setting } from '#app/settings';
import { Locale } from '#locale/Locale';
import type { MeetingLocation } from '#model/mail/EventUtils';

declare module '#app/settings' {
  interface Settings {
    /** The service that draws the map of a meeting's place. */
    STATIC_MAP_URL?: string;
    STATIC_MAP_KEY?: string;
  }
}

/** The label of a location's button. */
export function joinText({ type }: MeetingLocation): string {
  const { ZOOM, GOTOMEETING, TEXT } = Locale.Calendar.JOIN_MEETING_TEXT;
  return { zoom: ZOOM, gotomeeting: GOTOMEETING, physical: TEXT }[type];
}

/** The address of a map of the place. What stands in parentheses is no part of an address, and is left out. */
export function mapAddress(place: string): string | undefined {
  const [open, close] = [place.indexOf('('), place.lastIndexOf(')')];
  const markers = (open >= 0 && close > open ? place.slice(0, open) + place.slice(close + 1) : place).trim();
  if (!markers) return undefined;
  const key = setting('STATIC_MAP_KEY');
  const query = new URLSearchParams({ zoom: '15', size: '600x360', sensor: 'false', markers, ...(key && { key }) });
  const service = baseUrl('STATIC_MAP_URL') || 'https://maps.googleapis.com';
  return `${service}/maps/api/staticmap?${query}`;
}
