/*
 * Puts together the Google side: sign-in, token info, mail, calendar, drive, contacts and
 * pictures, all below one address prefix. The API routes pass through withParameters, which
 * refuses query parameters that an operation doesn't take. A batch finds its parts in the same
 * wrapped tables, so each part meets the same checks of parameters and token as a single request.
 * Sign-in addresses match the patterns of both areas, and the two areas word their refusals
 * differently.
 */
import { STATUS_CODES } from 'node:http';
import type { GooglePerson, GoogleTokenInfo } from '#model/mail/google';
import { type Area, Bytes, type Call, findRoute, Refusal, type Routes } from '../../routes.ts';
import { authorizeRoutes } from '../authorize.ts';
import { mailboxOf } from '../Outside.ts';
import { ownerOf } from '../tokens.ts';
import { calendarRoutes, mapRoutes } from './calendar.ts';
import { driveRoutes } from './drive.ts';
import { gmailRoutes } from './gmail.ts';
import { accountOf, errorRecord, found, pageOf, userIdOf, withParameters } from './wire.ts';

const prefix = '/outside/google';

const peopleRoutes: Routes = {
  'GET /v1/people/{user}/connections': (call) => {
    const { contacts, owner } = accountOf(call, 'contacts.readonly');
    // The picture route reads no token and learns the owner from the address, so the address must
    // carry it.
    const photos = `${call.origin}${prefix}/photos/${encodeURIComponent(owner.address)}`;
    const { items, nextPageToken } = pageOf(contacts, call.query, { sizeName: 'pageSize', most: 1000 });
    const connections = items.map(
      ({ id, name, address, photo }): GooglePerson => ({
        names: [{ displayName: name }],
        emailAddresses: [{ value: address }],
        photos: photo && [{ url: `${photos}/${id}` }],
      }),
    );
    return connections.length > 0 ? { connections, nextPageToken, totalItems: contacts.length } : {};
  },
};

const pictureRoutes: Routes = {
  ...mapRoutes,
  'GET /photos/{owner}/{id}': ({ world, params }) => {
    const { contacts } = mailboxOf(world, 'google', params.owner!);
    return new Bytes(found(contacts.find(({ id }) => id === params.id)?.photo), 'image/png');
  },
};

/**
 * Answers one part of a batch. A refusal becomes that part's status and record and leaves the
 * other parts alone, while any other error fails the whole batch.
 */
async function answerPart(routes: Routes, call: Call, address: string): Promise<[status: number, record: unknown]> {
  try {
    const [path = '', search = ''] = address.split('?');
    // Rules for parts are looked up under an address of their own:
    // "/gmail/v1/users/me/messages?q=x" is asked for as
    // "/outside/google/batch/gmail/v1/users/me/messages" with "?q=x".
    const rule = call.ruleFor('GET', `${prefix}/batch${path}`, search && `?${search}`);
    if (rule) throw new Refusal(rule.errorCode ?? 'rateLimitExceeded', rule.message ?? '', rule.status);
    const { handler, params } = found(findRoute(routes, 'GET', path));
    // The part shares the batch's call, token included, but gets its own path parameters and
    // query.
    return [200, await handler({ ...call, params, query: new URLSearchParams(search) })];
  } catch (error) {
    if (error instanceof Refusal) return [error.status, errorRecord(error)];
    throw error;
  }
}

/**
 * A batch of one API, whose parts name paths of that API. Each part checks the token by itself, so an expired one gives
 * status 200 with refusals inside.
 */
const batchOf =
  (routes: Routes, limit: number) =>
  async (call: Call): Promise<Bytes> => {
    const boundary = 'batch_response';
    const lines: string[] = [];
    // Takes the address from each line that starts with GET, up to the next space. Requests with
    // other methods are not picked up.
    const parts = [...`${call.bytes}`.matchAll(/^GET (\S+)/gm)];
    if (parts.length > limit) throw new Refusal('invalid', `A batch holds at most ${limit} requests.`);
    // Parts are answered one after another. The answers carry no ids, so their order is what ties
    // them to the requests.
    for (const [, address] of parts) {
      const [status, record] = await answerPart(routes, call, address!);
      lines.push(`--${boundary}`, 'Content-Type: application/http', '');
      lines.push(`HTTP/1.1 ${status} ${STATUS_CODES[status]}`, 'Content-Type: application/json; charset=UTF-8', '');
      lines.push(JSON.stringify(record, null, 2), '');
    }
    // The closing boundary ends in two more dashes, and the empty last item puts a line break
    // after it.
    return new Bytes([...lines, `--${boundary}--`, ''].join('\r\n'), `multipart/mixed; boundary=${boundary}`);
  };

/**
 * Each table is wrapped once and used both for single requests and for batches. An operation that
 * Google doesn't have throws here, while the module loads.
 */
const gmail = withParameters(gmailRoutes);
const calendar = withParameters(calendarRoutes);
const drive = withParameters(driveRoutes);

const apiRoutes: Routes = {
  ...gmail,
  ...calendar,
  ...drive,
  ...withParameters(peopleRoutes),
  'POST /batch/gmail/v1': batchOf(gmail, 100),
  'POST /batch/calendar/v3': batchOf(calendar, 50),
  'POST /batch/drive/v3': batchOf(drive, 100),
};

function tokenInfo({ world, query }: Call): GoogleTokenInfo {
  // The token comes from the query and not from a header, as it is the thing asked about.
  const email = ownerOf(world, 'access', 'google', query.get('access_token'));
  if (!email) throw new Refusal('invalid_token', 'Invalid Value');
  return { sub: userIdOf(email), email, scope: mailboxOf(world, 'google', email).permissions?.join(' ') };
}

export const googleAreas: Area[] = [
  {
    address: /^\/outside\/google(?=\/(?:o|oauth2)\/)/,
    open: {
      ...authorizeRoutes('/o/oauth2/v2/auth', 'google', 'Connect your Google account'),
      'GET /oauth2/v3/tokeninfo': tokenInfo,
    },
    refuse: ({ errorCode, message }) => ({ error: errorCode, error_description: message }),
  },
  { address: /^\/outside\/google(?=\/)/, open: { ...apiRoutes, ...pictureRoutes }, refuse: errorRecord },
];
