import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { ServiceHash } from '#service/attachments/ServiceHash';
import { failure } from '#service/transport/answer';
import { DocumentAuditPresenter } from './DocumentAuditPresenter';

interface Request {
  params: Record<string, unknown>;
  respond(answer: object): Promise<void>;
}

/** Records the calls of an operation, for the test to answer. */
function hold<Service extends object>(service: Service, name: keyof Service): Request[] {
  const requests: Request[] = [];
  vi.spyOn(
    service as Record<string, (params: Request['params'], done: (answer: object) => void) => void>,
    name as string,
  ).mockImplementation((params, done) => {
    const respond = (answer: object) => {
      done(answer);
      return new Promise<void>((resolve) => setTimeout(resolve));
    };
    requests.push({ params, respond });
  });
  return requests;
}

const authentic = 'Document is Authentic';
const noRecord = 'We have no record of this document';
const match = { results: [{ guid: 'first', type: 'Normal' }, { guid: 'second' }] };
const hash = { hashAlgorithm: 'SHA3_256', hashValue: 'abc' };
const chunk = (chunkNumber: number, byteStartIndex: number, byteEndIndex: number) => ({
  ...{ chunkNumber, byteStartIndex, byteEndIndex },
  uploadUri: `/chunk/${chunkNumber}`,
});
const plan = { hashToken: 'T', chunks: [chunk(1, 0, 2), chunk(2, 2, 5)] };

let screen: DocumentAuditPresenter;
let plans: Request[];
let posts: Request[];
let hashes: Request[];
let searches: Request[];
const onNotice = vi.fn();

beforeEach(() => {
  plans = hold(ServiceHash, 'preCreateHashCalculation');
  posts = hold(ServiceHash, 'uploadHashCalculationChunk');
  hashes = hold(ServiceHash, 'getHashCalculation');
  searches = hold(ServiceAttachment, 'searchAttachmentsHash');
  screen = new DocumentAuditPresenter(document.body.appendChild(document.createElement('div')));
  vent.on('alert:event', onNotice.mockClear(), screen);
});

afterEach(() => {
  screen.destroy();
  screen.root.remove();
  vi.restoreAllMocks();
});

const heading = () => screen.root.querySelector('h1')!.textContent;
const press = (name: string) =>
  [...screen.root.querySelectorAll('button')].find(({ textContent }) => textContent === name)!.click();

function drop(...files: File[]): void {
  const dataTransfer = new DataTransfer();
  for (const file of files) dataTransfer.items.add(file);
  screen.root.querySelector('.dragfile')!.dispatchEvent(new DragEvent('drop', { dataTransfer }));
}

const dropFile = () => drop(new File(['Clock'], 'Lease.pdf'));

function validate(values: { hash?: string; type?: string }): void {
  for (const [name, value] of Object.entries(values)) {
    const field = screen.root.querySelector<HTMLInputElement>(`[name=${name}]`)!;
    field.value = value;
    field.dispatchEvent(new Event('input', { bubbles: true }));
  }
  press('Validate Hash');
}

it('posts all chunks at once, searches for the first hash, and opens the first match', async () => {
  drop();
  expect(plans).toEqual([]);
  dropFile();
  await plans[0]!.respond(plan);
  expect(await Promise.all(posts.map(({ params }) => (params.blob as Blob).text()))).toEqual(['Cl', 'ock']);
  await posts[1]!.respond({});
  expect(hashes).toEqual([]);
  await posts[0]!.respond({});
  await hashes[0]!.respond({ results: [hash, { hashAlgorithm: 'SHA2_256', hashValue: 'def' }] });
  expect(searches.map(({ params }) => params)).toEqual([hash]);
  expect(screen.root.textContent).toContain('Uploading file');
  await searches[0]!.respond(match);

  const setRoute = vi.spyOn(App, 'setRoute').mockImplementation(() => {});
  press('View document');
  expect(setRoute).toHaveBeenCalledWith({ module: 'f', folder: 'a', action: 'v', guid: 'first' });
});

it('asks for the hashes at once if there are no chunks', async () => {
  dropFile();
  await plans[0]!.respond({ ...plan, chunks: [] });
  await hashes[0]!.respond({ results: [] });
  expect(heading()).toBe(noRecord);
});

const refused = failure(503, 'Service Unavailable');

it.each([
  ['the file is refused', [refused]],
  ['a chunk is refused', [plan, refused]],
  ['a chunk gets no response', [plan, failure(0, 'error')]],
  ['the hashes are refused', [{ ...plan, chunks: [] }, refused]],
  ['the search is refused', [{ ...plan, chunks: [] }, { results: [hash] }, refused]],
])('tells the user, and claims nothing about the document, if %s', async (_, answers) => {
  dropFile();
  for (const answer of answers) await [plans, posts, hashes, searches].flat().at(-1)!.respond(answer);
  expect([heading(), onNotice.mock.calls.length]).toEqual(['Audit file/document', 1]);
  expect(posts.every(({ params }) => (params.signal as AbortSignal).aborted)).toBe(true);
  dropFile();
  expect(plans).toHaveLength(2);
});

it('searches for a typed hash without its blanks once it has an algorithm, and forgets both afterwards', async () => {
  press('advanced feature');
  validate({ hash: ' Abc ' });
  validate({ hash: ' ', type: 'SHA2_512' });
  validate({ hash: ' Abc ' });
  expect(searches.map(({ params }) => params)).toEqual([{ hashAlgorithm: 'SHA2_512', hashValue: 'Abc' }]);
  await searches[0]!.respond(match);
  expect(heading()).toBe(authentic);
  press('Audit another document');
  press('advanced feature');
  expect([...screen.root.querySelectorAll<HTMLInputElement>('[name]')].map(({ value }) => value)).toEqual(['', 'NONE']);
});

it.each([
  ['another hash', () => validate({ hash: 'def' })],
  ['a file', dropFile],
  ['a new audit', () => vent.pub('click:new:audit')],
])('drops the late result of a search that %s has replaced', async (_, replace) => {
  press('advanced feature');
  validate({ hash: 'abc', type: 'SHA2_256' });
  replace();
  await searches[0]!.respond(match);
  expect(heading()).toBe('Audit file/document');
});
