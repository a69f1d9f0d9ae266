/** The given time of day, `days` days ago. Relative dates keep the samples recent. */
export function ago(days: number, time: string): string {
  const date = new Date();
  date.setDate(date.getDate() - days);
  const [hours, minutes] = time.split(':').map(Number);
  date.setHours(hours!, minutes!, 0, 0);
  return date.toISOString();
}

export const minutesAgo = (minutes: number): string => new Date(Date.now() - minutes * 60_000).toISOString();

export const ahead = (days: number, time = '17:00'): string => ago(-days, time);
