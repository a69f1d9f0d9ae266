import { App } from '#app/App';
import { device } from '#app/platform/deviceBridge';
import type { Answer } from '#service/transport/answer';
import { ServiceUser } from '#service/user/ServiceUser';
import type { UserExtension } from '#service/user/userExtensions';

/** Counts a sent message on the user's account. Each kind of client has a count of its own. */
export function afterSendMessage(sent: Answer<object>): void {
  if (sent.responseStatus) return;
  const name = `sent-count-${App.mode === 'mobile' ? device()?.platform.toLowerCase() : App.mode}`;
  ServiceUser.getUserExtensions((answer) => {
    if (answer.responseStatus) return;
    const count = answer.extensions?.findLast((extension) => extension.name === name)?.value ?? 0;
    ServiceUser.setSingleUserExtensions({ name, value: increment(count) });
  });
}

/** A value that is not a finite number stays as it is. */
function increment(count: UserExtension['value']): UserExtension['value'] {
  const isNumber = typeof count !== 'boolean' && Number.isFinite(Number(count));
  return isNumber ? Math.trunc(Number(count)) + 1 : count;
}
