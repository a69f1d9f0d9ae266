/*
 * Issues tokens for the outside account that goes with a user's sign-in. Connecting gives a first
 * pair for the user's address; refreshing redeems the refresh token and issues a new pair for the
 * owner found with it.
 */
import type { IdProxyRecord, ResourceList } from '#service/ServiceResource';
import { type Call, Refusal, type Routes } from '../routes.ts';
import { issueTokens, redeem } from './tokens.ts';

/**
 * A provider that is missing here leaves the user without a connector: the list of resources is
 * empty, and connecting ends in a 404.
 */
const connectors: Record<string, string> = { Microsoft: 'outlook', Google: 'google' };

/** The connector of the provider that the user last signed in with. */
const connectorOf = ({ user }: Call): string | undefined => connectors[user.provider ?? ''];

/** The identity proxy's connections to outside accounts. These routes need a session. */
export const resourceRoutes: Routes = {
  'GET /user/resources': (call): ResourceList => {
    const provider = connectorOf(call);
    return {
      results: provider ? [{ provider }] : [],
      proxies: call.portal.isSingleSignOn ? [{ name: 'orvane', url: `${call.origin}/idp/login` }] : [],
    };
  },
  'POST /user/resources/{provider}/connect': (call): IdProxyRecord => {
    const { world, user, origin, params } = call;
    const provider = connectorOf(call);
    if (!provider || provider !== params.provider) throw new Refusal('404', 'You have no such account.', 404);
    const { access_token, refresh_token } = issueTokens(world, provider, user.emailAddress);
    // The address uses the provider's name and the client id the connector's: a Microsoft user
    // gets `/outside/microsoft` but `sample-outlook`.
    const idProviderUrl = `${origin}/outside/${user.provider?.toLowerCase()}`;
    return { idproxy: true, access_token, refresh_token, idProviderUrl, clientId: `sample-${provider}` };
  },
  'POST /user/resources/{provider}/refresh': ({ world, params, body }) => {
    const owner = redeem(world, 'refresh', params.provider!, body.RefreshToken);
    if (!owner) throw new Refusal('928', 'The refresh token is not valid.');
    const { access_token, refresh_token } = issueTokens(world, params.provider!, owner);
    return { AccessToken: access_token, RefreshToken: refresh_token };
  },
};
