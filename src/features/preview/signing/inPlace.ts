// The button that leads the signer through their boxes: Start, Next, Complete signing.
import { App } from '#app/App';
import { type AppEvents, vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import type { Preview } from '../Preview';
import { signName } from '../window/SignPanels';
import { onESignature } from './sign';

type Progress = AppEvents['esignature:sign:in:place:complete'][0];

export function onEsignInPlaceComplete(preview: Preview, progress: Progress): void {
  const { complete, validPlaceholders: valid, totalPlaceholders: total } = progress;
  const counts = { valid, total };
  if (complete) {
    preview.change({ counts, completeLabel: 'complete' });
    return;
  }
  // A box that is emptied again takes the form of quick signing away.
  preview.change({ counts, completeLabel: valid === 0 ? 'start' : 'next', isFormOpen: false });
}

export function onClickCompleteEsignButton(preview: Preview): void {
  const { counts, completeLabel } = preview.record;
  if (!counts || !preview.esignInPlace) return;

  if (counts.valid < counts.total) {
    const isOnlyBox = counts.total === 1;
    preview.change({ startInline: true, completeLabel: isOnlyBox ? 'complete' : 'next' });
    vent.pub('esignature:focus:next:placeholder');
    // The first press has led to the box already, and it is still empty.
    if (isOnlyBox && completeLabel === 'complete') {
      const { TITLE, TEXT } = Locale.ESIGNATURE.DISABLED_COMPLETE_ESIGN;
      vent.pub('alert:event', { title: TITLE, text: TEXT });
    }
    return;
  }

  const isQuick = App.portalPermissionsManager.isESignatureInPlaceQuickEnabled;
  // The boxes stand for the name, so the form does not ask for it again.
  preview.change({ startInline: true, isFormOpen: isQuick, fullName: signName() });
  // Taking the focus from the box also closes the on-screen keyboard.
  preview.view.focus('.sign-panel .btn-primary');
  if (!isQuick) void onESignature(preview);
}
