/** One organisation's tenant of the service. The page URL selects it by `code`. */
export interface Portal {
  guid: string;
  code: string;
  name: string;
  /** Whether its users sign in at the identity provider instead of with a password. */
  isSingleSignOn: boolean;
  /** External account providers that its users may sign in with instead of a password. */
  providers: string[];
  /** The country in which its data is stored. */
  jurisdiction?: string;
  /** Its reseller. */
  partner?: { partnerName: string; partnerGuid: string };
}

/** A reseller that manages the users of its portals at its own dashboard. */
export const birchwood = { partnerName: 'Birchwood Partners', partnerGuid: '9d4e7b1a2c3f4d5e8f60718293a4b5c6' };

export const portals: Portal[] = [
  {
    guid: '3b6f1d2c-8e47-4a19-b5d0-6c1e9f7a2b04',
    code: 'acme',
    name: 'Acme Advisers',
    isSingleSignOn: false,
    providers: ['Google', 'Microsoft'],
    jurisdiction: 'CA',
    partner: { partnerName: 'Alder Resellers', partnerGuid: '1f8c3e5a7b2d4c6e9a0b1c2d3e4f5a6b' },
  },
  {
    guid: '7e20c9a4-51fd-4b36-9c8e-2d4b06f1a5e7',
    code: 'globex',
    name: 'Globex Works',
    isSingleSignOn: true,
    providers: [],
    jurisdiction: 'DE',
    partner: birchwood,
  },
];

/** Placeholder for requests whose URL names no portal. */
export const noPortal: Portal = { guid: '', code: '', name: '', isSingleSignOn: false, providers: [] };

const plain = (guid: string) => guid.replaceAll('-', '').toLowerCase();

/** Finds a portal by its code or its guid, with or without dashes. */
export const findPortal = (name: string | null | undefined): Portal | undefined =>
  portals.find(({ code, guid }) => name && (code === name.toLowerCase() || plain(guid) === plain(name)));
