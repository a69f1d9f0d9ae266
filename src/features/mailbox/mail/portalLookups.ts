// The codes and icons of the portals that mails name. Anybody can name a portal, so only operations that store nothing
// may be used: the others would overwrite the stored record of the user's own portal.
import { webAddress } from '#base/webAddress';
import type { PortalRecord } from '#service/portal/PortalRecord';
import { ServiceAPI } from '#service/portal/ServiceAPI';
import type { Answer } from '#service/transport/answer';

/** False marks a portal or an icon that is known to be missing. */
const codesByGuid = new Map<string, string | false>();
const iconsByCode = new Map<string, string | false>();

export const getPortalHash = (guid: string): string | false | undefined => codesByGuid.get(guid);
export const getPortalIcon = (code: string): string | false | undefined => iconsByCode.get(code.toLowerCase());

/** Fetches the codes and icons of those portals that are not known yet. */
export async function getPortalList(guids: string[]): Promise<void> {
  await forEachUnknown(guids, codesByGuid, async (guid) => {
    const portal = await lookUp('publicGetServiceSingleGuidNoCache', guid);
    if (portal !== undefined) codesByGuid.set(guid, portal ? portal.serviceCode : false);
    if (portal) iconsByCode.set(portal.serviceCode.toLowerCase(), iconOf(portal));
  });
}

export async function getPortalIconList(codes: string[]): Promise<void> {
  const keys = codes.map((code) => code.toLowerCase());
  await forEachUnknown(keys, iconsByCode, async (code) => {
    const portal = await lookUp('publicGetServiceSingleNoCache', code);
    if (portal !== undefined) iconsByCode.set(code, portal && iconOf(portal));
  });
}

const forEachUnknown = (keys: string[], known: Map<string, unknown>, fetch: (key: string) => Promise<void>) =>
  Promise.all([...new Set(keys)].filter((key) => !known.has(key)).map(fetch));

const iconOf = ({ branding }: PortalRecord) => webAddress(branding?.Square64x ?? branding?.Square48x) ?? false;

/** Resolves to false if the directory refuses, and to undefined if it does not answer. */
async function lookUp(
  operation: 'publicGetServiceSingleGuidNoCache' | 'publicGetServiceSingleNoCache',
  key: string,
): Promise<PortalRecord | false | undefined> {
  const answer = await new Promise<Answer<PortalRecord>>((done) => ServiceAPI[operation](key, done));
  if (!answer.responseStatus) return answer.serviceCode ? answer : false;
  return Number(answer.responseStatus.errorCode) === 0 ? undefined : false;
}
