/*
 * Serves the signed-in user's own account: settings, contacts, password, signature images and mail
 * extensions, with the alias routes mixed in. The handlers change the `user` object of the call
 * directly, so there is no separate save step. Password and picture changes run their checks
 * before they write, so a refusal leaves the old value. Contacts are not stored but worked out per
 * request from the people and messages of the portal.
 */
import { isJpeg } from '../bytes/pdf.ts';
import { checkPicture } from '../files/checkPicture.ts';
import { picturesOf } from '../files/signature.ts';
import { Bytes, type Call, Refusal, type Routes } from '../routes.ts';
import { recipientsOf } from '../vault/access.ts';
import { pageOf } from '../vault/pages.ts';
import { vaultOf } from '../vault/Vault.ts';
import { aliasRoutes } from './aliases.ts';
import { sendMail } from './mails.ts';
import { checkNewPassword } from './passwords.ts';
import type { Person } from './people.ts';
import { setPassword } from './registration.ts';

/**
 * The one `group` value fills both the type and the name. Any state other than Disabled is
 * reported as Enabled.
 */
const contact = ({ guid, emailAddress, firstName, lastName, aliases, group, state }: Person) => ({
  ...{ emailAddress, firstName, lastName },
  userServiceGuid: guid,
  emailAliases: aliases,
  userGroupType: group,
  userGroupName: group,
  state: state === 'Disabled' ? 'Disabled' : 'Enabled',
});

function listContacts(call: Call) {
  const own = call.user.emailAddress;
  const delivered = [...vaultOf(call).messages.values()].filter(({ isDraft }) => !isDraft);
  // Addresses stay in the list once per message, and the counts below rely on these repeats: three
  // messages to one person give a total of 3.
  const sentTo = delivered.filter(({ sender }) => sender === own).flatMap(recipientsOf);
  const receivedFrom = delivered.filter((message) => recipientsOf(message).includes(own)).map(({ sender }) => sender);
  // Everyone else in the portal is listed, including people with whom the user has exchanged
  // nothing; their totals are 0.
  const known = call.world.people.filter((one) => one !== call.user && one.portals.includes(call.portal.code));
  return pageOf(call, known, (person) => ({
    ...contact(person),
    totalMessagesSentTo: sentTo.filter((address) => address === person.emailAddress).length,
    totalMessagesReceivedFrom: receivedFrom.filter((address) => address === person.emailAddress).length,
  }));
}

/** Settings that have the same name and shape in the update request as in the response. */
const plainSettings = [
  'language',
  'includeSignatureOnReplyForward',
  'signatureHtml',
  'pushNotificationEvents',
  'inAppNotificationEvents',
  'emailNotificationEvents',
  'enableWebApp',
] as const;

function updateSettings({ user, body }: Call): void {
  const { settings } = user;
  user.firstName = body.firstName ?? user.firstName;
  user.lastName = body.lastName ?? user.lastName;
  // `in` tests for presence, so a null that is sent does overwrite the setting. The names above
  // use `??`, where null keeps the old value.
  for (const name of plainSettings) if (name in body) Object.assign(settings, { [name]: body[name] });
  // Only null and undefined fall back to the stored value, so an explicit false switches the
  // setting off.
  settings.autoRetrieveMessage = { enabled: body.autoRetrieveMessage ?? settings.autoRetrieveMessage?.enabled };
  // The request has two flat fields where the response has one nested object. Each can be sent
  // without the other.
  settings.outOfOffice = {
    enabled: body.outOfOfficeEnabled ?? settings.outOfOffice?.enabled,
    message: body.outOfOfficeMessage ?? settings.outOfOffice?.message,
  };
}

/** Routes for the image of a user's signature or initials, used in signed documents. */
const picture = (kind: 'signature' | 'initials'): Routes => ({
  [`GET /users/${kind}`]: ({ user }) => {
    const stored = picturesOf(user)[kind];
    // The type is derived from the bytes, as none is stored with the picture. `no-store` keeps a
    // browser from showing the old picture after a change.
    return new Bytes(stored, isJpeg(stored) ? 'image/jpeg' : 'image/png', { 'Cache-Control': 'no-store' });
  },
  /** A form without a file restores the default image. */
  [`POST /users/${kind}`]: async ({ user, bytes, headers }) => {
    // `Response` serves as the form parser here. It needs the original content type, which
    // contains the boundary between the parts.
    const form = await new Response(new Uint8Array(bytes), {
      headers: { 'Content-Type': `${headers['content-type']}` },
    }).formData();
    const file = form.get('upload');
    // A text field named `upload` is not a Blob and counts as no file.
    const uploaded = file instanceof Blob ? Buffer.from(await file.arrayBuffer()) : undefined;
    if (uploaded) await checkPicture(uploaded);
    user[kind] = uploaded;
  },
});

/** Routes for the signed-in user's own account. */
export const accountRoutes: Routes = {
  ...aliasRoutes,
  ...picture('signature'),
  ...picture('initials'),
  'GET /user/settings': ({ user }) => ({
    emailAddress: user.emailAddress,
    firstName: user.firstName,
    lastName: user.lastName,
    userGroup: { name: user.group, type: user.group },
    ...user.settings,
  }),
  'PUT /user/settings': updateSettings,
  'GET /user/contacts': listContacts,
  'PUT /user/updatepassword': (call) => {
    const { world, user, body } = call;
    if (body.oldPassword !== user.password) throw new Refusal('800', 'The password is wrong.');
    checkNewPassword(call, body.newPassword);
    setPassword(world, user, body.newPassword);
  },
  'POST /user/activationmessage': ({ world, user, portal }) =>
    sendMail(world, {
      to: user.emailAddress,
      subject: `Activate the mail add-in for ${portal.name}`,
      text: 'Open this message in your mail program to activate the add-in.',
    }),
  'GET /user/extensions': ({ user }) => ({ extensions: user.extensions }),
  'PUT /user/extensions': ({ user, body }) => {
    for (const extension of body.extensions || []) {
      // Removing the entry of the same name first makes this an update: a name appears once, and
      // the newest entry is last.
      user.extensions = user.extensions.filter(({ name }) => name !== extension.name);
      user.extensions.push(extension);
    }
  },
  'DELETE /user/extensions': ({ user, body }) => {
    // The request calls it `key`, but it is matched against the name. An unknown key changes
    // nothing.
    user.extensions = user.extensions.filter(({ name }) => name !== body.key);
  },
};
