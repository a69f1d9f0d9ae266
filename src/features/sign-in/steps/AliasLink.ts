import { App } from '#app/App';
import { QueryString } from '#app/launch/QueryString';
import { vent } from '#base/bus';
import { fillHtml } from '#base/html/markup';
import { Locale } from '#locale/Locale';
import type { ResponseStatus } from '#service/transport/answer';
import { aliasConfirmation } from '#service/user/aliasConfirmation';
import { BaseController } from '#view/BaseController';
import { openPopup } from '#view/windows/openPopup';
import type { LoginState } from '../login/LoginState';
import { loginNotices } from '../login/loginNotices';

/** Handles the link that adds an alias to an account. Its page asks first, since mail scanners load links too. */
export class AliasLink extends BaseController {
  constructor(private readonly state: LoginState) {
    super();
    vent.on('querystring:aliasconfirm', this.follow, this);
  }

  private follow(token: string): void {
    aliasConfirmation.getUserAliasConfirmation(token, (answer) => {
      // the user has signed in through the form meanwhile
      if (!this.state.deferredSignIn) return;
      if (answer.responseStatus) return this.onLinkFailed(answer.responseStatus);
      App.setPref({ emailAddress: answer.masterEmailAddress });
      const { masterEmailAddress, aliasEmailAddress, isPasswordRequired } = answer;
      const options = { masterEmailAddress, aliasEmailAddress, isPasswordRequired, token };
      void App.registrationController.show('aliasConfirmation', options);
    });
  }

  /** Reports an invalid link, and signs in automatically once the user has read that. */
  private onLinkFailed(status: ResponseStatus): void {
    const { NOT_EXIST_TITLE, NOT_EXIST_DESCRIPTION } = Locale.Login.ALIAS_CONFIRMATION;
    if (`${status.errorCode}` === '1047') {
      const notice = { title: NOT_EXIST_TITLE, message: fillHtml(NOT_EXIST_DESCRIPTION) };
      void openPopup('alert:event', notice).closed.then(() => QueryString.remove('ic'));
      return;
    }
    const resume = () => vent.pub('auth:resume');
    loginNotices.failed(status, resume);
    // a network error opens no alert
    if (Number(status.errorCode) === 0) resume();
  }
}
