import { setting } from '#app/settings';
import { loadScript } from '#base/loadScript';

declare module '#app/settings' {
  interface Settings {
    /** Client id and script URL for Google one-tap sign-in. */
    GOOGLE_CLIENT_ID?: string;
    ONE_TAP_URL?: string;
  }
}

/** The part of Google's one-tap API that we use. */
interface OneTap {
  hint(request: {
    supportedAuthMethods: string[];
    supportedIdTokenProviders: Array<{ uri: string; clientId: string }>;
  }): Promise<{ id: string; idToken?: string }>;
}

const google = 'https://accounts.google.com';
const oneTap = () => (globalThis as { googleyolo?: OneTap }).googleyolo;

/** The address of the Google account that the user picks, if the browser offers one. */
export async function googleHint(): Promise<string | undefined> {
  const clientId = setting('GOOGLE_CLIENT_ID');
  const script = setting('ONE_TAP_URL');
  if (script && !oneTap()) await loadScript(script);
  try {
    const request = {
      supportedAuthMethods: [google],
      supportedIdTokenProviders: [{ uri: google, clientId: clientId! }],
    };
    const account = clientId ? await oneTap()?.hint(request) : undefined;
    return account?.idToken && account.id;
  } catch {
    // the user cancelled, or the browser has no Google account
    return undefined;
  }
}
