import { randomUUID } from 'node:crypto';
import { type Call, Refusal } from '../routes.ts';
import type { World } from '../World.ts';
import type { Grant } from './Outside.ts';

export const tokenLifetimeSeconds = 3600;

export function issue({ outside }: World, kind: Grant['kind'], provider: string, owner: string): string {
  const token = `${provider}-${kind}-${randomUUID()}`;
  outside.grants.set(token, { kind, provider, owner });
  return token;
}

/** The answer of an OAuth token endpoint. */
export const issueTokens = (world: World, provider: string, owner: string) => ({
  token_type: 'Bearer',
  access_token: issue(world, 'access', provider, owner),
  refresh_token: issue(world, 'refresh', provider, owner),
  expires_in: tokenLifetimeSeconds,
});

/** The owner of a valid token or code. */
export function ownerOf({ outside }: World, kind: Grant['kind'], provider: string, token: unknown): string | undefined {
  const grant = outside.grants.get(`${token}`);
  return grant?.kind === kind && grant.provider === provider ? grant.owner : undefined;
}

/** Like `ownerOf`, for a refresh token or a code, which is good only once. */
export function redeem(world: World, kind: 'refresh' | 'code', provider: string, token: unknown): string | undefined {
  const owner = ownerOf(world, kind, provider, token);
  if (owner) world.outside.grants.delete(`${token}`);
  return owner;
}

/** The owner of the request's bearer token. Refuses with status 401 if it has no valid one. */
export function requireBearer({ world, headers }: Call, provider: string): string {
  const owner = ownerOf(world, 'access', provider, headers.authorization?.replace(/^Bearer /, ''));
  if (!owner) throw new Refusal('InvalidAuthenticationToken', 'The access token is missing or has expired.', 401);
  return owner;
}
