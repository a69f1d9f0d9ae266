import type { ResponseStatus } from '#service/transport/answer';

/** Element ids of the pages inside `page-login`. One is visible at a time. */
export type LoginPage = 'loginpage-penlogin' | 'loginpage-register';

declare module '#base/bus' {
  interface AppEvents {
    /** Shows the given page and hides the other. */
    'login:change:page': [page: LoginPage];
    /** Shows the sign-in form. */
    'return:to:login': [];
    /** Shows a loading overlay. */
    'show:login:page:loader': [text?: string];
    'hide:login:page:loader': [];
    /** Fills in the email field of the sign-in form. */
    'login:set:address': [emailAddress: string];

    /** Opens the sign-up form, optionally with the address prefilled. Only the legacy login gives the other two. */
    'begin:registration': [known?: { emailAddress?: string; penName?: string | undefined; ik?: string }];
    /** Opens the sign-up form for a user who is invited but not yet registered. */
    'begin:complete:registration': [known: { emailAddress?: string }];
    /** Opens the page for entering the emailed activation code. */
    'begin:registration:confirmation': [code: string | undefined, emailAddress: string];
    /** Opens the activation code page with a notice that the registration is still unconfirmed. */
    'login:redirect:registrationconfirm': [emailAddress: string];
    /** Resends the activation email. */
    'resend:registration:click': [];
    /** Opens the sign-in page of the admin console. */
    'acx:admin:entry': [];

    /** Stores a session token. */
    'auth:set:token': [token: string];
    /** Signs in with the "keep me logged in" key. For host pages. */
    'auth:login': [key: string];
    /** Signs in with a session token. */
    'auth:token:login': [token: string];
    /**
     * Signs in automatically, if an emailed link has kept that from happening at startup. `refusal`: why the service refused
     * the link, for users who have to sign in themselves.
     */
    'auth:resume': [refusal?: ResponseStatus];
    /** Signs in with a password. */
    'app:initlogin': [emailAddress: string, password: string];
    /** Looks up the sign-in methods available for the address. */
    'auth:sso:user:check': [emailAddress: string];

    /** Published after sign-in, to load the user's connected accounts. */
    'init:resource': [];
    /** Requests a background prefetch of what the user is likely to open next. */
    'notification:precache': [source: 'login'];
  }
}
