import { afterEach, expect, it, vi } from 'vitest';
import { fakeFile } from '#model/testing/fakePortal';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { failure } from '#service/transport/answer';
import { storeType } from './storedFiles';

const lost = failure(0, 'error');
const silence = failure(0, 'timeout');
const refusal = failure('800', 'Not allowed.');
const plain = { status: 'Draft', attachments: [fakeFile({ guid: 'aa-01' })] };
const sent = { ...plain, status: 'Active' };

/** Answers one call after the other. */
const answers = (...all: object[]) =>
  ((...args: unknown[]) => (args.at(-1) as (answer: object) => void)(all.shift()!)) as never;

afterEach(() => void vi.restoreAllMocks());

it.each<[string, object[], object[], string | undefined]>([
  ['again if neither it nor the stored draft gets an answer', [lost, {}], [plain, lost, plain], undefined],
  ['again if it has not arrived', [lost, {}], [plain, plain, plain], undefined],
  ['only twice', [lost, lost], [plain, lost, plain, lost], '0'],
  ['once if the service is silent', [silence], [plain, silence], '0'],
  ['once if it is refused', [refusal], [plain, plain], '800'],
  ['once if the draft was sent meanwhile', [lost], [plain, lost, sent], '907'],
])('changes a file %s', async (_, changes, drafts, code) => {
  const change = vi.spyOn(ServiceAttachment, 'updateAttachment').mockImplementation(answers(...changes));
  const count = changes.length;
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(answers(...drafts));
  const outcome = await storeType({ messageGuid: 'dd-01', attachmentGuid: 'aa-01' }, true);
  expect(outcome && `${outcome.responseStatus.errorCode}`).toBe(code);
  expect(change).toHaveBeenCalledTimes(count);
});
