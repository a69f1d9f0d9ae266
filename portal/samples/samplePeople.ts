/*
 * Turns a compact table of sample users into full person records. Each call clones the table, lays
 * each row over common defaults through `newPerson`, and then adds the signature. A person's guid
 * comes from the position in the table, so the order of the rows is part of the data.
 */
import { newPerson, type Person } from '../accounts/people.ts';

/** Shared by every sample user who has a password. */
export const samplePassword = 'Quorvel-1';

/**
 * The fifth element holds whatever differs from the defaults in `samplePeople`, and can be left
 * out.
 */
type Row = [emailAddress: string, firstName: string, lastName: string, group: Person['group'], more?: Partial<Person>];

/**
 * Add new people at the end: a row put in between shifts the guids of all rows after it.
 */
const rows: Row[] = [
  [
    'professional@acme.example',
    'Petra',
    'Probe',
    'Professional',
    {
      typedAddress: 'Professional@acme.example',
      aliases: [
        { emailAddress: 'petra.probe@acme.example', status: 'Confirmed' },
        { emailAddress: 'front-desk@acme.example', status: 'Passive' },
      ],
    },
  ],
  ['guest@acme.example', 'Gustav', 'Gastmann', 'Guest', { portals: ['acme', 'globex'] }],
  ['admin@acme.example', 'Adele', 'Amtmann', 'Professional', { isAdmin: true }],
  ['wanda@acme.example', 'Wanda', 'Weitblick', 'Professional'],
  [
    'konrad@acme.example',
    'Konrad',
    'Kieselstein',
    'Professional',
    { aliases: [{ emailAddress: 'invoices@acme.example', status: 'Confirmed' }] },
  ],
  ['salome@acme.example', 'Salome', 'Sommerwind', 'Professional', { isPasswordExpired: true }],
  ['ole@acme.example', 'Ole', 'Ostermond', 'Professional', { state: 'Disabled' }],
  ['noor@lighthouse.example', 'Noor', 'Nightingale', 'Guest', { provider: 'Google' }],
  ['tamsin@lighthouse.example', 'Tamsin', 'Teacup', 'Guest'],
  ['bruno@birnbaum.example', 'Bruno', 'Birnbaum', 'Guest'],
  ['mabel@birnbaum.example', 'Mabel', 'Marzipan', 'Guest'],
  ['yannick@harbour.example', 'Yannick', 'Yesterday', 'Guest'],
  ['pending@harbour.example', 'Fenja', 'Flaschenpost', 'Guest', { state: 'Pending' }],
  ['new@harbour.example', '', '', 'Guest', { state: 'Invited', password: '', recipientCode: '4711' }],
  [
    'ines@globex.example',
    'Ines',
    'Immergrün',
    'Professional',
    { portals: ['globex'], aliases: [{ emailAddress: 'ines.immergruen@globex.example', status: 'Confirmed' }] },
  ],
  ['gero@globex.example', 'Gero', 'Glockenspiel', 'Professional', { portals: ['globex'], isAdmin: true }],
];

/**
 * Keyed by the email address exactly as it is written in the row.
 */
const signatures: Record<string, string> = {
  'konrad@acme.example': '<p><b>Konrad Kieselstein</b><br>Acme Advisers</p>',
};

/** Returns fresh copies, so that changes to a user don't survive a reset. */
export const samplePeople = (): Person[] =>
  structuredClone(rows).map(([emailAddress, firstName, lastName, group, more], i) => {
    // The guid ends in the row number, padded to four digits: the first row gets `0001`, the
    // sixteenth `0016`. The row is spread last, so that its values win over the defaults: the
    // invited guest replaces `Enabled` with `Invited` and the shared password with an empty one. A
    // row without a fifth element spreads nothing there.
    const person = newPerson({
      guid: `5a0c6a52-7a5e-4c55-9a0e-0d4f3b1c${`${i + 1}`.padStart(4, '0')}`,
      state: 'Enabled',
      password: samplePassword,
      extensions: [{ name: 'has-login', value: true, isPublic: false }],
      ...{ emailAddress, firstName, lastName, group, ...more },
    });
    // Set after `newPerson`, inside the settings that it made. People without an entry get an
    // empty signature.
    person.settings.signatureHtml = signatures[emailAddress] ?? '';
    return person;
  });
