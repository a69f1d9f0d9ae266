import { Locale } from '#locale/Locale';
import type { PictureKind } from './canvasSizes';

export function kindName(kind: PictureKind): string {
  const { SIGNATURE, INITIALS } = Locale.SettingsList.USER_SIGNATURE.MANAGE;
  return kind === 'signature' ? SIGNATURE : INITIALS;
}
