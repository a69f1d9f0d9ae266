/** After any of these, nothing more may be requested or stored for the user. */
export const sessionEndEvents = ['session:end', 'show:maintenance:mode', 'show:suspended:mode'] as const;
