/** The pages that take turns in the element `page-login`, by their ids. */
export type LoginPage = 'loginpage-penlogin' | 'loginpage-register';

declare module '#base/bus' {
  interface AppEvents {
    /** Brings one page to the front. */
    'login:change:page': [page: LoginPage];
    /** Brings the page to the front on which people sign in. */
    'return:to:login': [];
    /** Covers the page while something takes its time. */
    'show:login:page:loader': [text?: string];
    'hide:login:page:loader': [];
    /** Puts an address into the field of the sign-in page. */
    'login:set:address': [emailAddress: string];

    /** Opens the sign-up form, with the address that was typed so far. */
    'begin:registration': [known?: { emailAddress?: string }];
    /** The same for somebody who is invited but has not registered yet. */
    'begin:complete:registration': [known: { emailAddress?: string }];
    /** Asks for the activation code that was mailed to the address. */
    'begin:registration:confirmation': [code: string | undefined, emailAddress: string];
    /** The same, with a notice: this address was to be used before its registration was confirmed. */
    'login:redirect:registrationconfirm': [emailAddress: string];
    /** Has the activation code mailed again. */
    'resend:registration:click': [];
    /** Opens the sign-in of the administrator's console. */
    'acx:admin:entry': [];

    /** Keeps a session token. */
    'auth:set:token': [token: string];
    /** Signs in with the key that keeps a user logged in. */
    'auth:login': [key: string];
    /** Signs in with a session token. */
    'auth:token:login': [token: string];
    /** Signs in with a password. */
    'app:initlogin': [emailAddress: string, password: string];
    /** Finds out how the owner of the address signs in. */
    'auth:sso:user:check': [emailAddress: string];

    /** Somebody is signed in: the contacts and the connected accounts are theirs now. */
    'getall:usercontacts': [];
    'init:resource': [];
    /** Fetch what the user may open next, while nothing else is to do. */
    'notification:precache': [source: 'login'];
  }
}
