import type { PortalPreferences } from '#app/preferences/preferences';
import type { PortalRecord } from '#service/portal/PortalRecord';

/** The failures that the module detects itself. The service's codes reach the hooks unchanged. */
export const LoginError = {
  INVALID_DISCOVERY_FIELDS: 10200002,
  NO_PORTAL: -99,
  INVALID_LOGIN_FIELDS: 1090003,
  SSO_USER_NOT_FOUND: 'SSO_USER_NOT_FOUND',
} as const;

type Code = string | number;

export interface PortalChoice extends PortalPreferences {
  penBanner?: string | undefined;
}

export const portalChoice = ({
  urls,
  branding = {},
  serviceName,
  serviceGuid,
  serviceCode,
}: PortalRecord): PortalChoice => ({
  apiUrl: urls.MessagingApi,
  webUrl: urls.Webmail,
  penName: serviceName,
  penImage: branding.Square64x || branding.Square48x || branding.Square24x,
  penBanner: branding.Banner,
  poweredByImage: (branding.poweredBy?.enabled && branding.poweredBy.imageLink) || '',
  penGuid: serviceGuid,
  penCode: serviceCode,
});

/** How `DOZLogin` reports to its owner. It shows no errors itself. */
export interface LoginHooks {
  /** The code of the portal to prefer when an address has several. */
  getPen?(): string | false;
  onSSODiscovery?(): void;
  onSSODiscoveryComplete?(): void;
  onSSOSubmit?(): void;
  onSSOComplete?(): void;
  onSSOSuccess?(portals: PortalRecord[]): void;
  onSSOFail?(code: Code, message?: string): void;
  onAPIUrlChange?(apiUrl: string | undefined): void;
  onSelectPen?(portal: PortalChoice): void;
  onPenLoginPage?(): void;
  onLoadPortalFail?(): void;

  /** Before and after the check of whether the user has single sign-on. */
  onDiscoveryPenLogin?(): void;
  onDiscoveryPenLoginComplete?(): void;
  onSubmit?(): void;
  onLoginSubmit?(emailAddress: string, rememberMe: boolean, keepLoggedIn: boolean): void;
  onLoginComplete?(): void;
  onLoginSuccess?(token: string, authKey: string | false): void;
  onLoginFail?(code?: Code, message?: string, fromSSOSelection?: boolean): void;

  onAuthenticate?(authKey: string): void;
  onAuthenticateComplete?(): void;
  onAuthenticateSuccess?(token: string): void;
  onAuthenticateFail?(): void;
  onRenewFail?(code: Code, message: string): void;

  onForgetPasswordSuccess?(): void;
  onForgetPasswordFail?(): void;
  onRemoveAuthentication?(): void;
}
