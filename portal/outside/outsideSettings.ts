/**
 * Builds the settings from one origin: a service address is the origin, `/outside/` and a name,
 * and a client listed here gets credentials made from its name.
 */
const clients = ['outlook', 'google', 'docusign', 'adobesign', 'dropbox', 'box', 'quickbooks', 'activesync'];

/** The deployment settings that point the connectors at the simulated providers. */
export function outsideSettings(origin: string): object {
  const at = (name: string) => `${origin}/outside/${name}`;
  // The token endpoints expect exactly this pattern, such as `sample-box` with
  // `sample-box-secret`, so change both together. Spreading `false` adds nothing, which leaves
  // `redirectUrl` to `activesync`.
  const sampleClient = (name: string) => ({
    clientId: `sample-${name}`,
    clientSecret: `sample-${name}-secret`,
    ...(name === 'activesync' && { redirectUrl: `${origin}/acme/?activesync=1` }),
  });
  return {
    GRAPH_URL: at('graph'),
    MICROSOFT_LOGIN_URL: at('microsoft'),
    OUTLOOK_API_URL: at('outlook'),
    GOOGLE_API_URL: at('google'),
    GOOGLE_PEOPLE_URL: at('google'),
    GOOGLE_LOGIN_URL: at('google'),
    STATIC_MAP_URL: at('google'),
    DOCUSIGN_URL: at('docusign'),
    ADOBESIGN_LOGIN_URL: at('adobesign'),
    ADOBESIGN_API_URL: at('adobesign'),
    DROPBOX_LOGIN_URL: at('dropbox'),
    DROPBOX_API_URL: at('dropbox'),
    BOX_LOGIN_URL: at('box'),
    BOX_API_URL: at('box'),
    QUICKBOOKS_URL: at('quickbooks'),
    OAUTH_CLIENTS: Object.fromEntries(clients.map((name) => [name, sampleClient(name)])),
  };
}
