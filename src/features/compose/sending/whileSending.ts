import { vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { DOZCompose } from '../draft/DOZCompose';

/**
 * Runs requests behind the loader, with Send, auto-save and leaving switched off. Does nothing if the compose is busy
 * or gone. Questions belong between such steps, because a dialog may close without an answer.
 */
export async function whileSending<T>(compose: DOZCompose, step: () => Promise<T>): Promise<T | undefined> {
  const { phase } = compose.draft;
  if (phase !== 'editing') return undefined;
  compose.change({ phase: 'sending' });
  vent.pub('show:main:page:loader', Locale.ViewCompose.SEND_SECURE_MESSAGE);
  try {
    return await step();
  } finally {
    vent.pub('hide:main:page:loader');
    if (compose.draft.phase === 'sending') compose.change({ phase: 'editing' });
  }
}
