import { makeFile } from '../bytes/makeFile.ts';
import { findPortal } from '../portals.ts';
import { type Call, Refusal, type Routes } from '../routes.ts';
import { mainAddress } from '../vault/addresses.ts';
import { type Act, arrive, type Enclosure, isAct } from '../vault/arrival.ts';
import { vaultOf } from '../vault/Vault.ts';
import { readOptions } from './compose.ts';

type SentFile = string | (Omit<Enclosure, 'data'> & { text?: string; base64?: string });

/** A file is given as a name only, with text content, or with Base64 content. */
export function readFile(file: SentFile): Enclosure {
  const { name, text, base64, ...more } = typeof file === 'string' ? { name: file } : file;
  if (base64 !== undefined) return { name, data: Buffer.from(base64, 'base64'), ...more };
  return { ...makeFile(name, text?.split('\n')), ...more };
}

function readActs(call: Call): Record<string, Act[]> {
  const sent: Record<string, string[]> = call.body.acts ?? {};
  const wrong = Object.values(sent)
    .flat()
    .filter((name) => !isAct(name));
  if (wrong.length) throw new Refusal('928', `Nobody can do this with a message: ${wrong.join(', ')}.`);
  return Object.fromEntries(
    Object.entries(sent).map(([address, names]) => [mainAddress(call, address), names.filter(isAct)]),
  );
}

/** Injects a message, optionally with a history of recipient actions. `Arrival` lists the accepted fields. */
async function receive(call: Call) {
  const { portal: code = 'acme', from, to, cc = [], bcc = [], recall, files = [], ...more } = call.body;
  const portal = findPortal(code);
  if (!portal || !from || !to) throw new Refusal('928', 'A message needs "from" and "to", and a portal that exists.');
  const addresses = (list: string | string[]) => [list].flat().map((address) => mainAddress(call, address));
  const message = await arrive(vaultOf({ ...call, portal }), {
    ...{ subject: '', body: '', date: new Date().toISOString() },
    ...more,
    from: mainAddress(call, from),
    ...{ to: addresses(to), cc: addresses(cc), bcc: addresses(bcc) },
    options: readOptions(more),
    files: files.map(readFile),
    recall: recall === true ? '' : recall || undefined,
    acts: readActs(call),
  });
  return { messageGuid: message.guid, attachmentGuids: message.fileGuids };
}

export const arrivalRoutes: Routes = { 'POST /messages': receive };
