import { striptagsFromName } from '#base/html/striptagsFromName';
import { type OperationEvents, operation, service } from '../transport/operation';

export interface Registration {
  emailAddress: string;
  firstName: string;
  lastName: string;
  password: string;
  /** From an invitation. */
  quickRegistrationKey?: string;
  /** The access code that the portal requires of new users. */
  craCode?: string;
  language?: string;
  terms?: boolean;
  companyName?: string;
}

/** Registration, invitation and password reset operations. */
const registrationOperations = {
  registerUser: operation<{ sessionToken?: string }>()(
    'api:register:user',
    ({ terms, companyName, ...registration }: Registration) => ({
      method: 'POST',
      path: '/public/users/registration',
      json: {
        ...registration,
        firstName: striptagsFromName(registration.firstName),
        lastName: striptagsFromName(registration.lastName),
        termsAccepted: terms,
        companyName: companyName || undefined,
      },
    }),
  ),
  confirmRegistration: operation<{ sessionToken?: string }>()(
    'api:confirm:registration',
    (registrationConfirmationToken: string) => ({
      method: 'PUT',
      path: '/public/users/registration',
      json: { registrationConfirmationToken },
    }),
  ),
  resendRegistration: operation<object>()('api:resend:registration', (token?: string, emailAddress?: string) => ({
    method: 'POST',
    path: '/public/users/registration/resendconfirmation',
    json: { emailAddress: emailAddress || undefined, registrationConfirmationToken: token || undefined },
  })),
  /** The invited email address in the response is URI-encoded. */
  getQuickRegistration: operation<{ emailAddress?: string }>()(
    'api:public:get:quickregistration',
    (quickRegistrationToken: string) => ({
      path: '/public/users/quickregistration',
      query: { quickRegistrationToken },
    }),
  ),
  inviteServiceUser: operation<object>()('api:public:invite:service:user', (emailAddress: string) => ({
    method: 'POST',
    path: '/public/users/invite',
    json: { emailAddress },
  })),
  forgetPassword: operation<object>()('api:forget:password', (emailAddress: string) => ({
    method: 'POST',
    path: '/public/users/forgotpassword',
    json: { emailAddress },
  })),
  resetPassword: operation<object>()('api:reset:password', (forgotPasswordToken: string, newPassword: string) => ({
    method: 'POST',
    path: '/public/users/resetpassword',
    json: { forgotPasswordToken, newPassword },
  })),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof registrationOperations> {}
}

export const registration = service(registrationOperations);
