import { html, nothing, type TemplateResult } from 'lit-html';
import { Locale } from '#locale/Locale';
import { ModalWindow, type ModalWindowOptions, type WindowButton } from '#view/windows/ModalWindow';
import { PoweredByWidget } from '#widgets/branding/PoweredByWidget';
import './SignatureConfirmWindow.css';

interface Options extends ModalWindowOptions {
  /** The address of the user's stored signature, if there is one. */
  imageData?: string | undefined;
}

export type PictureKind = 'signature' | 'initials';

/** The last question before signing: sign with the stored signature, or change it or the initials first. */
export class SignatureConfirmWindow extends ModalWindow<Options, [isConfirmed: boolean, toChange?: PictureKind]> {
  constructor({ imageData }: Options) {
    super({ imageData, title: Locale.ESIGNATURE.ESIGN_CONFIRM_TITLE, className: 'SignatureConfirmWindow' });
  }

  override show(): void {
    super.show();
    const poweredBy = new PoweredByWidget(this.root.querySelector('#poweredByContainer')!);
    this.stops.push(() => poweredBy.destroy());
    let lastPress = performance.now();
    this.root.addEventListener('keydown', (event) => {
      if (!['Enter', ' '].includes(event.key)) return;
      // pressed again and again, the Enter that ended the name would sign before anybody has read the question
      if (event.timeStamp - lastPress < 500) event.preventDefault();
      lastPress = event.timeStamp;
    });
  }

  protected body(): TemplateResult {
    const { imageData } = this.options;
    const { SIGNATURE } = Locale.SettingsList.USER_SIGNATURE.MANAGE;
    return html`
      <p>${Locale.ESIGNATURE.ESIGN_CONFIRM_MESSAGE}</p>
      ${imageData ? html`<img class="stored-signature" src=${imageData} alt=${SIGNATURE}>` : nothing}`;
  }

  protected override buttons(): WindowButton[] {
    const { SIGN_WITH_SIGNATURE, CUSTOM_MY_SIGNATURE, CUSTOM_MY_INITIALS } = Locale.ESIGNATURE;
    return [
      { label: SIGN_WITH_SIGNATURE, primary: true, onClick: () => this.close(true) },
      { label: CUSTOM_MY_SIGNATURE, onClick: () => this.close(false, 'signature') },
      { label: CUSTOM_MY_INITIALS, onClick: () => this.close(false, 'initials') },
    ];
  }
}
