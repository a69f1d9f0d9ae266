import { type Call, Refusal, type Routes } from './routes';

export const portalGuid = '3b6f1d2c-8e47-4a19-b5d0-6c1e9f7a2b04';

export const portalRecord = ({ origin }: Call) => ({
  serviceGuid: portalGuid,
  serviceCode: 'acme',
  serviceName: 'Acme Advisers',
  urls: { MessagingApi: `${origin}/svc/acme/services/api.aspx`, Webmail: '', IdProxy: '', IdProxyLogout: '' },
  branding: {},
  ssoEnabled: false,
  authenticators: [{ name: 'local' }],
  connectors: [],
});

/** The directory of all portals: who they are, and which of them knows an address. */
export const directoryRoutes: Routes = {
  'GET /public/services/single': (call) => {
    if (call.query.get('serviceCode')?.toLowerCase() !== 'acme')
      throw new Refusal('800', 'There is no such portal.', 404);
    return portalRecord(call);
  },
};
