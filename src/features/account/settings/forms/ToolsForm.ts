/*
 * Offers one checkbox for automatic retrieval, which the record nests as an object with `enabled`
 * and the form holds as a plain boolean.
 */
import type { UserSettings } from '#app/portal/portalSettings';
import { Locale } from '#locale/Locale';
import { DOZAccount } from './DOZAccount';

type Tools = { autoRetrieveMessage: boolean };

export class ToolsForm extends DOZAccount<Tools> {
  protected readonly name = 'tools';

  protected read({ autoRetrieveMessage }: UserSettings): Tools {
    // A missing setting reads as off.
    return { autoRetrieveMessage: autoRetrieveMessage?.enabled === true };
  }

  protected fields() {
    return this.checkbox('autoRetrieveMessage', Locale.Account.ALLOW_AUTO_RETRIEVAL);
  }
}
