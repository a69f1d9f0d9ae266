import { tellUnloaded } from '#view/onRefusal';
import type { DOZCompose } from '../draft/DOZCompose';
import { whileSending } from './whileSending';

/** Set once the code has loaded, so that a press on Send then acts at once. */
let code: typeof import('./sendMessage') | undefined;

/** Call it when a compose opens: what checks and sends a message is needed only after it was written. */
export async function loadSending(): Promise<void> {
  code ??= await import('./sendMessage');
}

export async function onSendClicked(compose: DOZCompose): Promise<void> {
  if (!code) await whileSending(compose, () => loadSending().catch(tellUnloaded));
  await code?.sendMessageButton(compose);
}
