import { decodeWords } from 'postal-mime';

/** A node of a mail's MIME tree. */
export interface MimePart {
  /** Its place in the tree, such as "1.0"; empty for the whole mail. */
  id: string;
  type: string;
  /** Empty unless the part has a file name. */
  name: string;
  headers: Array<{ name: string; value: string }>;
  /** Without the transfer encoding. Empty if the part only contains others. */
  content: Buffer;
  /** An attached mail has one: that mail. */
  parts: MimePart[];
}

/** A parameter of a header, which may be quoted or percent-encoded. */
function parameter(header: string, name: string): string | undefined {
  const pattern = `;\\s*${name}(?:\\*=[\\w-]*'\\w*'([^;\\s]+)|="((?:[^"\\\\]|\\\\.)*)"|=([^;\\s]+))`;
  const [, encoded, quoted, plain] = new RegExp(pattern, 'i').exec(header) ?? [];
  return encoded === undefined ? (quoted?.replace(/\\(.)/g, '$1') ?? plain) : decodeURIComponent(encoded);
}

function readHeaders(lines: string): MimePart['headers'] {
  const unfolded = Buffer.from(lines, 'latin1')
    .toString()
    .replace(/\r?\n(?=[ \t])/g, '');
  return [...unfolded.matchAll(/^([^:\s]+):[ \t]*(.*?)\r?$/gm)].map(([, name, value]) => ({
    name: name!,
    value: value!,
  }));
}

function decodeContent(content: string, encoding: string): Buffer {
  if (/base64/i.test(encoding)) return Buffer.from(content, 'base64');
  if (!/quoted-printable/i.test(encoding)) return Buffer.from(content, 'latin1');
  const text = content.replace(/=\r?\n/g, '');
  return Buffer.from(
    text.replace(/=([\dA-F]{2})/gi, (_, code) => String.fromCharCode(Number.parseInt(code, 16))),
    'latin1',
  );
}

/** What stands between the lines that name the boundary. */
function sections(content: string, boundary: string): string[] {
  const line = (end: string) =>
    new RegExp(`(?:^|\\r?\\n)--${boundary.replace(/\W/g, '\\$&')}${end}[ \\t]*(?=\\r?\\n|$)`);
  const [listed = ''] = content.split(line('--'));
  const [, ...parts] = listed.split(line(''));
  return parts.map((part) => part.replace(/^\r?\n/, ''));
}

/** Google hands out texts as UTF-8, and leaves the header that names another charset. */
const asUtf8 = (content: Buffer, charset = 'utf-8') => Buffer.from(new TextDecoder(charset).decode(content));

function readPart(source: string, id: string): MimePart {
  const gap = /(?:^|\r?\n)\r?\n/.exec(source);
  const headers = readHeaders(source.slice(0, gap?.index));
  const body = gap ? source.slice(gap.index + gap[0].length) : '';
  const header = (wanted: string) => headers.find(({ name }) => name.toLowerCase() === wanted)?.value ?? '';
  const contentType = header('content-type') || 'text/plain';
  const type = contentType.split(';', 1)[0]!.trim().toLowerCase();
  const name = parameter(header('content-disposition'), 'filename') ?? parameter(contentType, 'name') ?? '';
  const part = { id, type, name: decodeWords(name), headers, content: Buffer.alloc(0), parts: [] };
  const children = (sources: string[]) =>
    sources.map((one, index) => readPart(one, id ? `${id}.${index}` : `${index}`));
  if (type.startsWith('multipart/'))
    return { ...part, parts: children(sections(body, parameter(contentType, 'boundary') ?? '')) };

  const content = decodeContent(body, header('content-transfer-encoding'));
  if (type === 'message/rfc822') return { ...part, content, parts: children([content.toString('latin1')]) };
  const isText = type.startsWith('text/') && !name;
  return { ...part, content: isText ? asUtf8(content, parameter(contentType, 'charset')) : content };
}

/** Reads a MIME text into its tree of parts, with the texts in UTF-8 whatever charset their headers name. */
export const readParts = (raw: string | Buffer): MimePart =>
  readPart((typeof raw === 'string' ? Buffer.from(raw) : raw).toString('latin1'), '');
