import { type OperationEvents, operation, service } from '../transport/operation';
import { path } from '../transport/path';

export interface AliasConfirmation {
  masterEmailAddress: string;
  aliasEmailAddress: string;
  isPasswordRequired: boolean;
}

/** Operations of the link that confirms an alias. */
const confirmationOperations = {
  getUserAliasConfirmation: operation<AliasConfirmation>()(
    'api:get:user:aliases:confirm',
    (confirmationToken: string) => ({
      path: path`/user/aliases/confirm/${confirmationToken}`,
      json: { confirmationToken },
    }),
  ),
  confirmUserAlias: operation<object>()(
    'api:user:aliases:confirm',
    ({ token, password }: { token: string; password?: string }) => ({
      method: 'POST',
      path: '/user/aliases/confirm',
      json: { confirmationToken: token, password: password || undefined },
    }),
  ),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof confirmationOperations> {}
}

export const aliasConfirmation = service(confirmationOperations);
