import { fillHtml, type Html } from '#base/html/markup';
import { Locale } from '#locale/Locale';

/**
 * The message of a popup that asks twice for the access code of a new recipient. `craCaption` is what the portal calls
 * the code.
 */
export function recipientCodePrompt(description: Html, craCaption = ''): Html {
  const caption = (text: string) => fillHtml(text, { '{craCaption}': craCaption });
  return `
    <div id="error-cra-container">
      <div class="desc">${description}</div>
      <div class="error icon-caution hide" role="alert" style="margin-block: 20px"></div>
      <div class="prompt">
        <label id="cra-enter-caption" for="cra-pass">${caption(Locale.View.ENTER_MEMBER_ID)}</label>
        <input id="cra-pass" type="text" autocomplete="off">
        <label id="cra-confirm-caption" for="cra-passrepeat">${caption(Locale.View.CONFIRM_MEMBER_ID)}</label>
        <input id="cra-passrepeat" type="text" autocomplete="off">
      </div>
    </div>` as Html;
}

/** Returns the entered code. If it is missing or the two entries differ, shows the error and returns undefined. */
export function readRecipientCode(): string | undefined {
  const [code, repeated] = ['cra-pass', 'cra-passrepeat'].map(
    (id) => document.querySelector<HTMLInputElement>(`#${id}`)?.value,
  );
  const { PASS_EMPTY, PASS_MISMATCH } = Locale.ViewCompose.CRA;
  const problem = !code || !repeated ? PASS_EMPTY : code === repeated ? '' : PASS_MISMATCH;
  const error = document.querySelector('#error-cra-container .error')!;
  error.textContent = problem;
  error.classList.toggle('hide', !problem);
  return problem ? undefined : code;
}
