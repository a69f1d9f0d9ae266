import { vent } from '#base/bus';
import type { TemplateMessage } from '../store/Campaign';
import { type TemplateOptions, templateOptions } from './CampaignSaver';

export const setSheetLoading = (isLoading: boolean): void =>
  vent.pub('view:trackleaf:module:toggle:loading', isLoading);

/** Hands the template to the sheet, which edits or shows its security options and files. */
export function showInSheet(template: TemplateMessage, isReadOnly: boolean): void {
  if (isReadOnly) {
    vent.pub('set:trackleaf:type', 'message', undefined, { isCampaign: true });
    vent.pub('set:trackleaf:campaign:view:options', template);
  } else {
    vent.pub('create:trackleaf:compose');
    vent.pub('set:trackleaf:campaign:compose:options', template);
  }
}

export function sheetOptions(): TemplateOptions | undefined {
  let options: TemplateOptions | undefined;
  vent.pub('view:trackleaf:module:get:compose:options', (shown) => {
    options = templateOptions(shown, shown.expiryDate);
  });
  return options;
}
